namespace Zarnock.Game.Board;

/// <summary>Whether a cell has its sticker. Saves hold the numbers.</summary>
public enum StickerStatusType
{
    None = 0,
    Active = 1,
    Deactivated = 2,
}
