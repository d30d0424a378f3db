namespace Halvane;

/// <summary>A named way for an object to take part in what a pointer does.</summary>
public sealed class PointerRoutingProfile
{
    string id = "";
    string name = "";
    PointerRoutingMode hover;
    PointerRoutingMode primary;
    PointerRoutingMode secondary;
    PointerRoutingMode middle;
    PointerRoutingMode scroll;

    public string Id => id;
    public string Name => name;

    public PointerRoutingMode this[PointerRoutingChannel channel] => channel switch
    {
        PointerRoutingChannel.Hover => hover,
        PointerRoutingChannel.Primary => primary,
        PointerRoutingChannel.Secondary => secondary,
        PointerRoutingChannel.Middle => middle,
        PointerRoutingChannel.Scroll => scroll,
        _ => throw new ArgumentOutOfRangeException(nameof(channel), channel, null),
    };

    public static PointerRoutingProfile Create(
        string id, string name, PointerRoutingMode hover, PointerRoutingMode primary, PointerRoutingMode secondary, PointerRoutingMode middle,
        PointerRoutingMode scroll) =>
        new() { id = id, name = name, hover = hover, primary = primary, secondary = secondary, middle = middle, scroll = scroll };

    /// <summary>For a tool that adds or duplicates a profile: gives it an id that isn't among these, and adds that to them.</summary>
    public void EnsureIdentity(ISet<string> identities)
    {
        if (id != "" && identities.Add(id)) return;
        if (id != "") name += " Copy";
        else if (string.IsNullOrWhiteSpace(name)) name = "Profile";
        do id = Guid.NewGuid().ToString("N");
        while (!identities.Add(id));
    }
}
