namespace Zarnock.Game.Play;

/// <summary>Who writes a letter into a cell.</summary>
public enum LetterSource
{
    /// <summary>A wrong letter costs a mistake.</summary>
    Player,

    /// <summary>Or a booster that opens cells as a hint does.</summary>
    Hint,

    /// <summary>A hint that nobody has chosen the cell for.</summary>
    Firework,

    /// <summary>The right letter, in place of the player's wrong one.</summary>
    Correction,

    /// <summary>It writes nothing, in place of a letter that stood there.</summary>
    Eraser,
}

static class LetterSources
{
    public static bool IsHint(this LetterSource source) => source is LetterSource.Hint or LetterSource.Firework;
}
