using System.Numerics;
using Halvane;

namespace Zarnock.Game.Board;

/// <summary>How the numbers below the letters look.</summary>
public sealed class CipherSizeData
{
    /// <summary>How many digits the numbers have that look so.</summary>
    public int Length { get; set; }
    public float FontSize { get; set; }
    public Vector2 Position { get; set; }

    /// <summary>That of a picture in place of the number.</summary>
    public Vector2 Size { get; set; }
    public GlyphoraFont? GlyphoraFontAsset { get; set; }
    public float Alpha { get; set; } = 1;
}
