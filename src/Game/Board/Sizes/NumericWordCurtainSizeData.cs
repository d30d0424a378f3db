/*
 * Holds the sizes, scales and positions of a numeric word curtain; vectors that aren't set stay at
 * zero, scales at 1.
 */
using System.Numerics;

namespace Zarnock.Game.Board;

public sealed class NumericWordCurtainSizeData
{
    public float PartMinWidth { get; set; } = 37;
    public float PartHeight { get; set; } = 129;
    public float CustomPartHeight { get; set; } = 129;
    public Vector2 Size { get; set; }
    public float LockerScale { get; set; } = 1;
    public Vector2 LockerPosition { get; set; }
    public float IndexScale { get; set; } = 1;
    public Vector2 IndexPosition { get; set; }
}
