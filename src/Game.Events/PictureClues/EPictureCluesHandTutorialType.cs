namespace Zarnock.Game.Events.PictureClues;

/// <summary>Who first points the player at the mode's button.</summary>
public enum EPictureCluesHandTutorialType
{
    None = -1,

    /// <summary>The button itself.</summary>
    Default = 0,

    /// <summary>A lesson.</summary>
    Forced = 1,
}
