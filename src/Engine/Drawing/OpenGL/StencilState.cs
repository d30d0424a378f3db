namespace Zarnock.Engine.Drawing.OpenGL;

/// <summary>The stencil values of a draw, as the numbers that its material holds.</summary>
readonly record struct StencilState(int Reference, int Comparison, int Operation, int ReadMask, int WriteMask)
{
    public bool IsActive => (CompareFunction)Comparison is not (CompareFunction.Disabled or CompareFunction.Always) || Operation != 0;
}
