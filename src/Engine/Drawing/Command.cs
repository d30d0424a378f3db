using System.Numerics;

namespace Zarnock.Engine.Drawing;

/// <summary>One recorded step; which fields count depends on its kind. Matrices and property blocks lie in the list by their number.</summary>
struct Command
{
    public CommandKind Kind;
    public object? Object;
    public Material? Material;
    public Vector4 Vector;
    public nint Data;
    public int A, B, C, D;
}
