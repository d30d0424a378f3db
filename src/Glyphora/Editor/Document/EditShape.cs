namespace Halvane;

/// <summary>What an edit did to a text, in code points.</summary>
public readonly record struct EditShape(int Start, int Removed, int Inserted)
{
    public int Delta => Inserted - Removed;

    internal bool ChangesText => Removed != 0 || Inserted != 0;

    /// <summary>Where a place from before the edit lies now. One in the removed text goes to the start.</summary>
    public int MapIndex(int oldIndex) => oldIndex < Start ? oldIndex : oldIndex < Start + Removed ? Start : oldIndex + Delta;
}
