namespace Zarnock.Engine.Drawing;

/// <summary>The numbers that "_StencilComp" and "_ZTestMode" hold.</summary>
public enum CompareFunction
{
    Disabled,
    Never,
    Less,
    Equal,
    LessEqual,
    Greater,
    NotEqual,
    GreaterEqual,
    Always,
}
