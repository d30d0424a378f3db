/*
 * Supplies the entry, the catalogs and the recorder that the catalog tests share. The three
 * catalogs are thin subclasses that expose what the tests watch: how often an entry is bound,
 * whether edits are refused, and when the first listener came and the last one left. Listener
 * turns each announcement into one line of text, so a test can compare a whole sequence at once.
 */
namespace Halvane.Tests.Catalogs;

/// <summary>An entry that publishes its changes.</summary>
[StateSource]
sealed partial class Badge
{
    [StateProperty] string? name;
    [StateProperty] int size;

    /// <summary>
    /// Counted by the hooks of BadgeAsset alone, so it stays 0 in an InlineBadges.
    /// </summary>
    public int Observers { get; set; }

    public Badge() { }
    /// <summary>
    /// Writes the fields, not the properties, so building a badge announces nothing.
    /// </summary>
    public Badge(string? name, int size = 0) => (this.name, this.size) = (name, size);
}

sealed class BadgeAsset : NamedCatalogAsset<Badge>
{
    public bool IsLocked { get; set; }

    protected override string? GetEntryName(Badge entry) => entry.Name;
    protected override void OnObservedEntryBound(Badge entry) => entry.Observers++;
    protected override void OnObservedEntryUnbound(Badge entry) => entry.Observers--;

    protected override void ValidateEntriesMutation(in StateListMutation<Badge> mutation)
    {
        // Throwing here refuses the edit before the list is touched.
        if (IsLocked) throw new InvalidOperationException("locked");
    }
}

sealed class InlineBadges : InlineNamedCatalog<Badge>
{
    protected override string? GetEntryName(Badge entry) => entry.Name;
}

sealed class BadgesOfAsset : AssetNamedCatalog<Badge, BadgeAsset>
{
    public List<string> Calls { get; } = [];

    protected override void OnFirstSubscriber() => Calls.Add("first");
    protected override void OnLastSubscriberRemoved() => Calls.Add("last");
}

/// <summary>Writes down what a catalog announces.</summary>
sealed class Listener
{
    public List<string> Heard { get; } = [];
    public Func<string, bool> ThrowsOn { get; set; } = _ => false;

    public void OnChanged(INamedCatalog<Badge> catalog, in NamedCatalogChange<Badge> change)
    {
        // An added "b" at index 0 reads "Insert ->b 0 -1 !": a dash stands for a missing name, and
        // the mark at the end says that lookups may change.
        var text = $"{change.Kind} {change.PreviousName ?? "-"}>{change.Name ?? "-"} {change.Index} {change.DestinationIndex}{(change.AffectsResolution ? " !" : "")}";
        // Written down before the throw, so a failed announcement also appears in Heard.
        Heard.Add(text);
        if (ThrowsOn(text)) throw new FormatException(text);
    }

    public void OnStateChanged(IStateChangeSource source, in StateChange change) => Heard.Add($"{source.GetType().Name} {change.Kind} {change.Index}");
}
