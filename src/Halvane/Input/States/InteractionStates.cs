namespace Halvane;

/// <summary>The names of all states that a surface can be in. The list only grows.</summary>
public static class InteractionStates
{
    /// <summary>Each is a bit of an <see cref="InteractionStateSet"/>.</summary>
    public const int Capacity = 64;

    static readonly List<string> names = [];

    public static readonly InteractionState Hovered = Register("Hovered");
    public static readonly InteractionState Pressed = Register("Pressed");
    public static readonly InteractionState Selected = Register("Selected");
    public static readonly InteractionState Focused = Register("Focused");

    /// <summary>The focus didn't come by a pointer, so that it must be shown.</summary>
    public static readonly InteractionState FocusVisible = Register("Focus Visible");
    public static readonly InteractionState Disabled = Register("Disabled");

    public static IReadOnlyList<string> Names => names;

    /// <summary>The state of a name, new or known; none for a blank name.</summary>
    public static InteractionState Register(string? name)
    {
        if (TryFind(name, out var state) || string.IsNullOrWhiteSpace(name)) return state;
        if (names.Count == Capacity) throw new InvalidOperationException($"A process carries at most {Capacity} interaction states; '{name}' would be one too many.");
        names.Add(name);
        return new(names.Count);
    }

    public static bool TryFind(string? name, out InteractionState state) => (state = new(names.IndexOf(name ?? "") + 1)).IsValid;

    /// <summary>Empty for an id that no state has.</summary>
    public static string NameOf(int id) => id > 0 && id <= names.Count ? names[id - 1] : "";
}
