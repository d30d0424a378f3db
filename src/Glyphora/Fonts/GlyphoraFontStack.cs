/*
 * Joins the font families of a stack and of the stacks it falls back to into one ordered array,
 * cached until something in the chain changes. TryInit builds the face lookups and subscribes to
 * the fonts and to the next stack, and DeInit undoes the subscriptions and drops the cache.
 * Changes heard through those subscriptions arrive in CallChanged, which refreshes what is stale
 * before passing them on. Edits of the stack's own fields go through Rebind before they are
 * published.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;

namespace Halvane;

/// <summary>Font families in the order in which a text falls back through them, and the stack that goes on after them.</summary>
[StateSource]
public partial class GlyphoraFontStack : DataAsset
{
    [StateList(nameof(RefreshBindings))] FontFamily[] families = [];
    [StateField(nameof(ApplyFallbackStackChange))] GlyphoraFontStack? fallbackStack;

    FontFamily[]? cachedResolvedFamilies;
    bool isInitialized;
    readonly List<GlyphoraFont> boundFonts = [];
    /// <summary>
    /// The stack actually subscribed to. When the field fallbackStack changes it already holds the
    /// new value, so DeInit needs this one to unsubscribe from the former.
    /// </summary>
    GlyphoraFontStack? boundFallbackStack;

    public GlyphoraFontStack? FallbackStack { get => fallbackStack; set => SetFallbackStackState(value); }

    public GlyphoraFont? PrimaryFont => families.Length == 0 ? null : families[0].primary;
    public bool HasFaces => BuildResolvedFamilies().Any(family => family.lookup.ResolveHasFaces());

    /// <summary>The first of that name, here or further down the chain.</summary>
    public bool TryGetFamilyByName(string? name, out FontFamily family)
    {
        family = default;
        if (string.IsNullOrEmpty(name)) return false;
        var index = Array.FindIndex(BuildResolvedFamilies(), one => one.name == name);
        if (index >= 0) family = BuildResolvedFamilies()[index];
        return index >= 0;
    }

    /// <summary>The families of the whole chain.</summary>
    public FontFamily[] BuildResolvedFamilies()
    {
        // Callers get the cached array itself and must not alter it.
        if (cachedResolvedFamilies is { } cached) return cached;
        var all = new List<FontFamily>();
        var visited = new HashSet<GlyphoraFontStack>();
        // The visited set ends the walk if the chain loops. TryInit comes first so that the
        // families taken over have their lookups and later changes reach this cache.
        for (var stack = this; Exists(stack) && visited.Add(stack); stack = stack.fallbackStack)
        {
            stack.TryInit();
            all.AddRange(stack.families);
        }

        // Duplicates are only reported and stay in the result. A stack with Latin and Arabic
        // before one with Emoji and Latin yields four families and one warning, and a search by
        // name finds the first Latin.
        var names = new HashSet<string>(StringComparer.Ordinal);
        foreach (var family in all)
            if (family.name is { Length: > 0 } name && !names.Add(name))
                Log.Warning($"[GlyphoraFontStack] Duplicate family name \"{name}\" — first occurrence wins in <font={name}> lookups. "
                    + "Use unique names per stack for predictable behavior.");
        return cachedResolvedFamilies = [.. all];
    }

    protected override void OnEnabled()
    {
        if (CreatesFallbackCycle(fallbackStack)) throw new InvalidOperationException($"Font stack '{Name}' contains a fallback cycle.");
        TryInit();
    }

    protected override void OnDisabled() => DeInit();
    protected override void OnDestroyed() => DeInit();

    /// <summary>
    /// Starting the set with this stack catches a chain that leads back here as well as a loop
    /// further down: for A, candidate B that falls back to A gives true. A chain ending in null
    /// gives false.
    /// </summary>
    bool CreatesFallbackCycle(GlyphoraFontStack? candidate)
    {
        var visited = new HashSet<GlyphoraFontStack> { this };
        for (; candidate is not null; candidate = candidate.fallbackStack)
            if (!visited.Add(candidate)) return true;
        return false;
    }

    void TryInit()
    {
        if (isInitialized) return;
        isInitialized = true;
        RebuildLookups();
        foreach (ref readonly var family in families.AsSpan())
        {
            BindFont(family.primary);
            foreach (var face in family.Faces) BindFont(face);
        }
        if (fallbackStack is null || fallbackStack == this) return;
        boundFallbackStack = fallbackStack;
        boundFallbackStack.Changed += CallChanged;
    }

    void RebuildLookups()
    {
        foreach (ref var family in families.AsSpan()) family.lookup = FontFaceLookup.Build(family.primary, family.Faces);
    }

    /// <summary>
    /// A font used in several families is subscribed to once, so one change isn't handled several
    /// times and DeInit's single removal is enough.
    /// </summary>
    void BindFont(GlyphoraFont? font)
    {
        if (font is null || boundFonts.Contains(font)) return;
        boundFonts.Add(font);
        font.Changed += CallChanged;
    }

    void DeInit()
    {
        cachedResolvedFamilies = null;
        isInitialized = false;
        foreach (var font in boundFonts) font.Changed -= CallChanged;
        boundFonts.Clear();
        if (boundFallbackStack is not null) boundFallbackStack.Changed -= CallChanged;
        boundFallbackStack = null;
    }

    /// <summary>A change of a font or of the next stack is a change of this one.</summary>
    void CallChanged(IStateChangeSource source, in StateChange change)
    {
        // The cache and lookups are renewed before publishing, so a listener that asks for the
        // families at once gets current ones. Fonts not bound here leave this stack's lookups
        // alone.
        if (source is GlyphoraFont or GlyphoraFontStack) cachedResolvedFamilies = null;
        if (source is GlyphoraFont font && boundFonts.Contains(font)) RebuildLookups();
        PublishStateChange(source, change);
    }

    void ApplyFallbackStackChange(StateMember member, GlyphoraFontStack? previous, ref GlyphoraFontStack? current)
    {
        if (CreatesFallbackCycle(current))
        {
            // Put back before throwing, so the old chain and its subscriptions still match the
            // field.
            current = previous;
            throw new InvalidOperationException($"Font stack '{Name}' cannot use a fallback chain that points back to itself.");
        }
        Rebind();
        PublishStateChange(member);
    }

    void RefreshBindings(StateMember member, in StateListMutation<FontFamily> mutation)
    {
        Rebind();
        PublishStateChange(this, mutation.ToStateChange(member));
    }

    void Rebind()
    {
        // DeInit must come first: it resets isInitialized, without which TryInit would return at
        // once and leave the old bindings.
        DeInit();
        TryInit();
    }
}
