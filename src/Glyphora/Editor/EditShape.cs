namespace Halvane;

/// <summary>What an edit did to a text, in code points.</summary>
public readonly struct EditShape(int start, int removed, int inserted)
{
    public int Start { get; } = start;
    public int Removed { get; } = removed;
    public int Inserted { get; } = inserted;
}
