using System.Collections.Immutable;

namespace Zarnock.Engine.Drawing;

/// <summary>
/// Which attributes a mesh declares and where they lie: in each stream one after the other, in the order given.
/// What is not declared reads 0, the colour white.
/// </summary>
public sealed class VertexLayout : IEquatable<VertexLayout>
{
    static readonly VertexLayout?[] s_canvas = new VertexLayout?[8];

    readonly int[] m_offsets;
    readonly int[] m_strides;

    public VertexLayout(params ReadOnlySpan<VertexElement> elements)
    {
        if (elements.IsEmpty) throw new ArgumentException("A vertex needs at least one attribute.", nameof(elements));
        Elements = [.. elements];
        m_offsets = new int[elements.Length];
        m_strides = new int[elements[^1].Stream + 1];
        var seen = 0;
        for (var i = 0; i < elements.Length; i++)
        {
            var element = elements[i];
            if (element.Components is < 1 or > 4 || element.IsBytes && element.Components != 4)
                throw new ArgumentException($"{element.Attribute} has {element.Components} components: floats may be 1 to 4, bytes are 4.");
            if ((seen & 1 << (int)element.Attribute) != 0) throw new ArgumentException($"{element.Attribute} is declared twice.");
            if (i > 0 && element.Stream < elements[i - 1].Stream) throw new ArgumentException("Streams must be declared in order.");
            seen |= 1 << (int)element.Attribute;
            m_offsets[i] = m_strides[element.Stream];
            m_strides[element.Stream] += element.Size;
        }
        if (m_strides.Contains(0)) throw new ArgumentException("A stream between others is empty.");
        AttributeMask = seen;
    }

    public ImmutableArray<VertexElement> Elements { get; }

    /// <summary>One bit for each declared <see cref="VertexAttribute"/>.</summary>
    public int AttributeMask { get; }

    public int StreamCount => m_strides.Length;

    public int Stride(int stream = 0) => m_strides[stream];

    /// <summary>Where the i-th element begins within a vertex of its stream.</summary>
    public int Offset(int element) => m_offsets[element];

    public bool Has(VertexAttribute attribute) => (AttributeMask & 1 << (int)attribute) != 0;

    /// <summary>
    /// The interleaved vertex of canvas graphics and texts: position, colour bytes, uv0, and those of uv1, uv2 and uv3
    /// whose bit (1, 2, 4) is set.
    /// </summary>
    public static VertexLayout Canvas(int extraUvs = 0)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)extraUvs, 7u, nameof(extraUvs));
        if (s_canvas[extraUvs] is { } layout) return layout;
        List<VertexElement> elements = [new(VertexAttribute.Position, 3), new(VertexAttribute.Color, 4, IsBytes: true), new(VertexAttribute.Uv0, 4)];
        for (var i = 0; i < 3; i++)
            if ((extraUvs & 1 << i) != 0) elements.Add(new VertexElement(VertexAttribute.Uv1 + i, 4));
        return s_canvas[extraUvs] = new VertexLayout([.. elements]);
    }

    public bool Equals(VertexLayout? other) => ReferenceEquals(this, other) || other is not null && Elements.AsSpan().SequenceEqual(other.Elements.AsSpan());

    public override bool Equals(object? obj) => Equals(obj as VertexLayout);

    public override int GetHashCode() => HashCode.Combine(AttributeMask, m_strides.Length, m_strides[0]);
}
