namespace Zarnock.Engine.Drawing;

/// <summary>The numbers that "_StencilOp" holds.</summary>
public enum StencilOperation
{
    Keep,
    Zero,
    Replace,
    IncrementSaturate,
    DecrementSaturate,
    Invert,
    IncrementWrap,
    DecrementWrap,
}
