/*
 * Sends a uniform's value to its program and remembers it, so that a repeated value costs no call.
 * The memory holds because OpenGL keeps uniforms with the program, not with the context. Set needs
 * that program in use. Samplers don't go through Set: their unit is fixed when the program is
 * compiled, and only the texture bound there changes.
 */
using Silk.NET.OpenGL;

namespace Zarnock.Engine.Drawing.OpenGL;

/// <summary>A value that a program reads, and what it was last given.</summary>
sealed class GLUniform(int id, int location, UniformType type, int unit)
{
    readonly float[] m_last = new float[type == UniformType.FloatMat4 ? 16 : 4];
    bool m_isSet;

    public int Id { get; } = id;
    public bool IsTexture { get; } = type is UniformType.Sampler2D or UniformType.Sampler2DArray;
    public bool IsArrayTexture { get; } = type == UniformType.Sampler2DArray;
    public int Unit { get; } = unit;

    public void Set(GL gl, PropertyKind kind, ReadOnlySpan<float> value)
    {
        Span<float> numbers = stackalloc float[m_last.Length];
        numbers.Clear();
        // What the value lacks stays 0, and what it has too much is cut off; an empty value gives
        // zeros.
        value[..Math.Min(value.Length, numbers.Length)].CopyTo(numbers);
        // A whole number travels as its bits inside a float. Int 3 for a float uniform becomes
        // 3.0, and 2.6 for an int uniform is rounded to 3 and stored as bits.
        var isInteger = type is UniformType.Int or UniformType.Bool;
        // A material may hold a whole number as either kind.
        if (kind == PropertyKind.Int && !isInteger) numbers[0] = BitConverter.SingleToInt32Bits(numbers[0]);
        else if (kind != PropertyKind.Int && isInteger) numbers[0] = BitConverter.Int32BitsToSingle((int)MathF.Round(numbers[0]));
        if (m_isSet && numbers.SequenceEqual(m_last)) return;
        numbers.CopyTo(m_last);
        m_isSet = true;
        switch (type)
        {
            case UniformType.Int or UniformType.Bool: gl.Uniform1(location, BitConverter.SingleToInt32Bits(numbers[0])); break;
            case UniformType.Float: gl.Uniform1(location, numbers[0]); break;
            case UniformType.FloatVec2: gl.Uniform2(location, numbers[0], numbers[1]); break;
            case UniformType.FloatVec3: gl.Uniform3(location, numbers[0], numbers[1], numbers[2]); break;
            case UniformType.FloatVec4: gl.Uniform4(location, numbers[0], numbers[1], numbers[2], numbers[3]); break;
            case UniformType.FloatMat4: gl.UniformMatrix4(location, false, numbers); break;
        }
    }
}
