/*
 * Turns the applications of semantic modifiers into an ordered list of nodes, one for each range
 * identity. Rebuild gathers applications into builders, BuildNextNodes updates or makes the nodes,
 * and PublishDiff tells listeners what was added, updated or removed before it replaces the list.
 * Nodes live on across rebuilds under the same identity. Apart from rebuilds, SetFocused and a
 * moved text announce updates, and PerformAction passes a reader's request to listeners and then
 * to the interactions.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using Zarnock.Engine;

namespace Halvane;

/// <summary>What the ranges of a text mean, as a list in the order of the text: for a screen reader to read, to follow and to act on.</summary>
public sealed class GlyphoraSemantics : RangeService<SemanticModifier>
{
    readonly List<TextSemanticNode> nodes = [];
    /// <summary>
    /// Runs ahead of the node list while changes are published, so a listener can already look up
    /// an added node.
    /// </summary>
    readonly Dictionary<RangeIdentity, TextSemanticNode> byIdentity = [];

    // For one rebuild.
    readonly Dictionary<RangeIdentity, NodeBuilder> builders = [];
    /// <summary>
    /// Builders go back here at the next rebuild, not at the end of this one, because PublishDiff
    /// still asks them which identities exist.
    /// </summary>
    readonly Stack<NodeBuilder> builderPool = [];
    /// <summary>
    /// A null change marks a node that stays as it was and is not announced.
    /// </summary>
    readonly List<(TextSemanticNode Node, TextSemanticChangeKind? Change)> nextNodes = [];
    readonly StringBuilder labelBuilder = new();

    sealed class NodeBuilder
    {
        public readonly List<RangeSegment> segments = [];
        public SemanticApplication winner;
        public int styleOrder;
        /// <summary>
        /// Null until the first line is found; an empty rectangle instead would pull the origin
        /// into the union.
        /// </summary>
        public Rect? bounds;
    }

    GlyphoraSemantics(GlyphoraBase owner) : base(owner) => Nodes = nodes.AsReadOnly();

    /// <summary><see cref="Nodes"/> is still the old list meanwhile.</summary>
    public event Action<TextSemanticChange>? Changed;

    /// <summary>All changes have been told.</summary>
    public event Action? Committed;
    /// <summary>
    /// Raised before the default action, which a listener can prevent; it can also mark the request
    /// handled.
    /// </summary>
    public event TextSemanticActionHandler? ActionRequested;

    public IReadOnlyList<TextSemanticNode> Nodes { get; }
    public RangeIdentity FocusedIdentity { get; private set; }

    public static GlyphoraSemantics For(GlyphoraBase owner)
    {
        ArgumentNullException.ThrowIfNull(owner);
        return owner.GetOrCreateAttachment(static text => new GlyphoraSemantics(text));
    }

    /// <summary>Makes none.</summary>
    public static bool TryGet(GlyphoraBase? owner, [NotNullWhen(true)] out GlyphoraSemantics? semantics)
    {
        semantics = null;
        return EngineObject.Exists(owner) && owner.TryGetAttachment(out semantics);
    }

    public bool TryGet(RangeIdentity identity, [NotNullWhen(true)] out TextSemanticNode? node) => byIdentity.TryGetValue(identity, out node);

    /// <summary>Asks the listeners; an interactive range is also activated, or asked for its menu, as by keys. False when nothing was done.</summary>
    public bool PerformAction(RangeIdentity identity, TextSemanticActions action)
    {
        // Zero is no power of two, so an empty request throws like a combined one.
        if (!BitOperations.IsPow2((uint)action)) throw new ArgumentException("Exactly one semantic action must be requested.", nameof(action));
        if (!TryGet(identity, out var node) || !node.Actions.HasFlag(action)) return false;
        var request = new TextSemanticActionRequest(node, action);
        ActionRequested?.Invoke(request);
        // Focus has to succeed first, because the calls below act on whatever has the focus.
        // Without a default action the listeners' answer alone counts.
        if (request.DefaultPrevented || action is not (TextSemanticActions.Activate or TextSemanticActions.Context)
            || !GlyphoraInteractions.TryGet(owner, out var interactions) || !interactions.Focus(identity)) return request.Handled;
        return (action == TextSemanticActions.Activate ? interactions.ActivateFocused() : interactions.ContextForFocused()) || request.Handled;
    }

    public void SetFocused(RangeIdentity identity)
    {
        // Ends the round trip when a listener sets the same focus again.
        if (identity == FocusedIdentity) return;
        (var old, FocusedIdentity) = (FocusedIdentity, identity);
        // The new identity is stored already, even if it has no node yet; a node built later then
        // starts out focused. An identity without a node is skipped.
        foreach (var concerned in (ReadOnlySpan<RangeIdentity>)[old, identity])
        {
            if (!TryGet(concerned, out var node)) continue;
            node.SetFocused(concerned == identity);
            Changed?.Invoke(new(TextSemanticChangeKind.Updated, node));
        }
        Committed?.Invoke();
    }

    private protected override void Follow(bool on)
    {
        if (on) owner.RenderPositionChanged += OnRenderPositionChanged;
        else owner.RenderPositionChanged -= OnRenderPositionChanged;
    }

    /// <summary>
    /// The nodes keep their content, but the place where they are drawn has moved, so each is
    /// announced again. The index loop allows for a listener that changes the list.
    /// </summary>
    void OnRenderPositionChanged()
    {
        for (var i = 0; i < nodes.Count; i++) Changed?.Invoke(new(TextSemanticChangeKind.Updated, nodes[i]));
        if (nodes.Count > 0) Committed?.Invoke();
    }

    private protected override void Rebuild(List<SemanticModifier> modifiers)
    {
        foreach (var builder in builders.Values) builderPool.Push(builder);
        builders.Clear();
        foreach (var modifier in modifiers)
            foreach (ref readonly var application in modifier.Applications) Accumulate(application, StyleOrderOf(modifier));
        BuildNextNodes();
        PublishDiff();
    }

    /// <summary>
    /// Adds one application to the builder of its identity. Segments and bounds gather from all
    /// applications, while the description comes from a single winner.
    /// </summary>
    void Accumulate(in SemanticApplication application, int styleOrder)
    {
        if (!application.Identity.IsValid) throw new InvalidOperationException("SemanticModifier requires a stable range identity.");
        var isFirst = !builders.TryGetValue(application.Identity, out var builder);
        if (builder is null)
        {
            builders[application.Identity] = builder = builderPool.TryPop(out var spare) ? spare : new();
            // A pooled builder still holds its last content. The winner needs no reset, since the
            // first application replaces it.
            builder.segments.Clear();
            builder.bounds = null;
        }
        // Priority decides, then style order, then the later one: priority 2 with order 0 beats
        // priority 1 with order 5.
        if (isFirst || (application.Priority, styleOrder).CompareTo((builder.winner.Priority, builder.styleOrder)) >= 0)
            (builder.winner, builder.styleOrder) = (application, styleOrder);
        // Several modifiers can name the same segment; it counts once, though each of them has
        // competed for the description above.
        if (builder.segments.Contains(application.Segment)) return;
        builder.segments.Add(application.Segment);
        var range = application.Segment.Range;
        // A range broken over two lines gets one rectangle around both pieces.
        foreach (ref readonly var line in RangeGeometryIndex.For(owner).GetLineFragments(range.start, range.End, RangeHeight.LineBox, componentLocal: false))
            builder.bounds = builder.bounds?.Including(line.Bounds) ?? line.Bounds;
    }

    void BuildNextNodes()
    {
        nextNodes.Clear();
        foreach (var (identity, builder) in builders)
        {
            // Puts the segments in text order, on which both the derived label and the place of
            // the node rest.
            builder.segments.Sort(static (a, b) => (a.Range.start, a.Id.Value).CompareTo((b.Range.start, b.Id.Value)));
            // A known node is updated in place, so whoever holds it sees the new content.
            var isKnown = TryGet(identity, out var node);
            node ??= new(owner, identity);
            var description = builder.winner.Description;
            if (builder.winner.DeriveLabel) description = description with { Label = BuildCoveredText(builder.segments, node.Label) };
            // Runs for new nodes as well; those are announced as added whatever it returns.
            var isChanged = node.Update(CollectionsMarshal.AsSpan(builder.segments), description, identity == FocusedIdentity, builder.bounds ?? default);
            nextNodes.Add((node, !isKnown ? TextSemanticChangeKind.Added : isChanged ? TextSemanticChangeKind.Updated : null));
        }
        // By the start of the first segment, then by range id, as the sort doesn't keep the order
        // of equals. A first segment exists, since each builder gets one with its first
        // application.
        nextNodes.Sort(static (a, b) => OrderOf(a.Node).CompareTo(OrderOf(b.Node)));

        static (int, ulong) OrderOf(TextSemanticNode node) => (node.Segments[0].Range.start, node.Identity.Range.Value);
    }

    /// <summary>
    /// Joins the rendered text of the segments with spaces: "Read" and "more" give "Read more".
    /// </summary>
    string BuildCoveredText(List<RangeSegment> segments, string? previous)
    {
        labelBuilder.Clear();
        Span<char> units = stackalloc char[2];
        foreach (var segment in segments)
        {
            if (labelBuilder.Length > 0) labelBuilder.Append(' ');
            // Stops at the rendered code points, as a segment may reach past them. One that is no
            // valid scalar, such as a lone surrogate, becomes the replacement character.
            for (var i = segment.Range.start; i < Math.Min(segment.Range.End, owner.CodepointCount); i++)
                labelBuilder.Append(units[..(Rune.TryCreate(owner.RenderedCodepoints[i], out var rune) ? rune : Rune.ReplacementChar).EncodeToUtf16(units)]);
        }
        // Hands back the old string when the text is equal, which saves an allocation.
        return previous is not null && labelBuilder.Equals(previous.AsSpan()) ? previous : labelBuilder.ToString();
    }

    // A listener may disable the text, and so start another rebuild.
    void PublishDiff()
    {
        // By index, as a rebuild begun by a listener changes this list and would break an
        // enumerator.
        for (var i = 0; i < nextNodes.Count; i++)
        {
            var (node, change) = nextNodes[i];
            byIdentity[node.Identity] = node;
            if (change is { } kind) Changed?.Invoke(new(kind, node));
        }
        // Works on a copy for the same reason. Remove answers false for a node that a nested
        // rebuild has already taken out, so its removal isn't told twice.
        foreach (var node in byIdentity.Values.ToArray())
            if (!builders.ContainsKey(node.Identity) && byIdentity.Remove(node.Identity)) Changed?.Invoke(new(TextSemanticChangeKind.Removed, node));
        // Filled again in sorted order only after the single changes are told; Committed then
        // finds the list and the lookup in step.
        nodes.Clear();
        byIdentity.Clear();
        foreach (var (node, _) in nextNodes) nodes.Add(byIdentity[node.Identity] = node);
        Committed?.Invoke();
    }
}
