using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Zarnock.Game.Board;

/// <summary>A set of pictures that stand for letters in place of numbers.</summary>
public sealed class CipherData
{
    public string CipherId { get; set; } = "";

    /// <summary>The first is that of number 1.</summary>
    public List<Sprite> CipherIcons { get; set; } = [];
    public Color InGameColor { get; set; } = Color.White;

    /// <summary>Anywhere but on the board.</summary>
    public Color ShopColor { get; set; } = Color.White;
    public Texture? CipherTexture { get; set; }
}
