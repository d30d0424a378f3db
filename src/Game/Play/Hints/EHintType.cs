namespace Zarnock.Game.Play.Hints;

/// <summary>What a hint opens.</summary>
public enum EHintType
{
    /// <summary>The cell that the player picks.</summary>
    Default = 0,
    /// <summary>Every cell of its letter.</summary>
    SameCiphersHint = 1,
    /// <summary>The cell and its neighbours in the word.</summary>
    TripleHint = 2,
}

public static class HintsConstants
{
    /// <summary>How reports call a hint.</summary>
    public const string ClassicHintName = "hint_letter";
}
