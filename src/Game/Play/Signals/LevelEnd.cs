namespace Zarnock.Game.Play;

public enum LevelEnd
{
    Won,

    /// <summary>It was solved, but a rival was better.</summary>
    Beaten,

    /// <summary>The player has lost it, and begins anew.</summary>
    Restarted,

    /// <summary>The player has lost it, and goes back to the menu.</summary>
    Left,
}
