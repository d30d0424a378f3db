namespace Halvane;

/// <summary>Where a caret stands when its index has two places, as at the end of a wrapped line.</summary>
public enum CaretAffinity
{
    /// <summary>With the text behind it.</summary>
    Downstream,
    /// <summary>With the text before it.</summary>
    Upstream,
}

/// <summary>A selection or a caret, in code points of the document.</summary>
/// <param name="Anchor">The end that stays while the selection is extended. It may lie behind the other.</param>
/// <param name="Focus">The end that moves, and has the caret.</param>
/// <param name="Affinity">Which side the caret belongs to.</param>
public readonly record struct TextSelection(int Anchor, int Focus, CaretAffinity Affinity = CaretAffinity.Downstream)
{
    public int Start => Math.Min(Anchor, Focus);
    public int End => Math.Max(Anchor, Focus);
    public int Length => End - Start;
    public bool IsCollapsed => Anchor == Focus;

    public static TextSelection Caret(int index, CaretAffinity affinity = CaretAffinity.Downstream) => new(index, index, affinity);

    public TextSelection Clamp(int codepointCount) => new(Math.Clamp(Anchor, 0, codepointCount), Math.Clamp(Focus, 0, codepointCount), Affinity);

    public override string ToString() => IsCollapsed ? $"Caret[{Focus}, {Affinity}]" : $"Selection[anchor={Anchor}, focus={Focus}, {Affinity}]";
}
