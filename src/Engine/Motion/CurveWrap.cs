namespace Zarnock.Engine.Motion;

/// <summary>What a curve does outside its keys.</summary>
public enum CurveWrap : byte
{
    Hold,
    Repeat,
    BackAndForth,
}
