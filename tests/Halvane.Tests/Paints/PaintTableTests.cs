using System.Numerics;
using System.Runtime.InteropServices;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane.Tests.Paints;

public sealed class PaintTableTests : IDisposable
{
    readonly UploadHost m_host = new();

    public void Dispose() => m_host.Dispose();

    static T[] ReadRow<T>(string texture, int row, int width) where T : unmanaged
    {
        var texels = new T[width];
        Gpu.Current.Read(Shader.Globals.GetTexture(Shader.Id(texture))!, new TextureRegion(0, row, width, 1), MemoryMarshal.AsBytes(texels.AsSpan()));
        return texels;
    }

    [Fact]
    public void Equal_gradients_share_a_ramp_and_an_animated_one_keeps_its_own()
    {
        var ramps = GradientRampAtlas.Instance;
        GradientStop[] stops = [new(0, Color.Black), new(1, new(0, 0, 1))];
        var animated = new Gradient(stops, GradientInterpolation.Smooth, takeOwnership: true);
        var row = ramps.Acquire(animated.Clone());
        Assert.Equal(row, ramps.Acquire(animated));
        var inverted = ramps.Acquire(animated, new InvertFilter().ToMatrix());
        Assert.NotEqual(row, inverted);
        Assert.True(ramps.Flush());
        var texels = ReadRow<Color32>("_HalvaneGradientRamp", row, 256);
        Assert.Equal([new(0, 0, 0), new(0, 0, 100), new(0, 0, 255)], [texels[0], texels[100], texels[255]]);
        Assert.Equal(new Color32(255, 255, 155), ReadRow<Color32>("_HalvaneGradientRamp", inverted, 256)[100]);

        ramps.Release(row);
        ramps.Release(row);
        stops[0].color = new(1, 0, 0);
        Assert.Equal(row, ramps.Acquire(animated));
        Assert.True(ramps.Flush());
        Assert.Equal(new Color32(255, 0, 0), ReadRow<Color32>("_HalvaneGradientRamp", row, 256)[0]);
        // What it showed before is another gradient by now.
        var former = ramps.Acquire(new([new(0, Color.Black), new(1, new(0, 0, 1))], GradientInterpolation.Smooth));
        Assert.NotEqual(row, former);
        ramps.Release(former);
        ramps.Release(row);
        ramps.Release(inverted);
        Assert.Equal(-1, ramps.Acquire(default));
        ramps.Release(-1);
    }

    [Fact]
    public void A_ramp_keeps_its_colours_whatever_becomes_of_the_stops_it_was_made_from()
    {
        GradientStop[] stops = [new(0, Color.Black), new(1, new(0, 0.5f, 1))];
        var lent = new Gradient(stops, GradientInterpolation.Smooth, takeOwnership: true);
        var ramps = GradientRampAtlas.Instance;
        var row = ramps.Acquire(lent);
        Assert.Equal(row, ramps.Acquire(lent.Clone()));
        stops[0].color = new(1, 0, 0);
        Assert.True(ramps.Flush());
        Assert.Equal(new Color32(0, 0, 0), ReadRow<Color32>("_HalvaneGradientRamp", row, 256)[0]);
        ramps.Release(row);
        ramps.Release(row);
    }

    [Fact]
    public void A_colour_matrix_keeps_its_row_for_a_while()
    {
        var matrices = ColorMatrixAtlas.Instance;
        Assert.Equal(-1, matrices.Acquire(ColorMatrix.Identity));
        var sepia = new SepiaFilter().ToMatrix();
        var row = matrices.Acquire(sepia);
        Assert.True(matrices.Flush());
        Assert.Equal([sepia.r, sepia.g, sepia.b], ReadRow<Vector4>("_HalvaneColorMatrixAtlas", row, 3));
        matrices.Release(row);
        matrices.Sweep(0, 300);
        matrices.Sweep(299, 300);
        Assert.Equal(row, matrices.Acquire(sepia));
        matrices.Release(row);
        matrices.Sweep(300, 300);
        matrices.Sweep(600, 300);
        Assert.Equal(row, matrices.Acquire(new InvertFilter().ToMatrix()));
        matrices.Release(row);
    }

    [Fact]
    public void Vertices_of_shapes_are_shared_while_somebody_holds_them()
    {
        var vertices = ShapeVertexAtlas.Instance;
        Vector4[] outline = [new(1, 2, 3, 4), new(5, 6, 7, 8)];
        var held = new List<int>();
        int row, generation;
        using (vertices.CollectRows(held))
        {
            row = vertices.Reference(outline, out generation);
            Assert.Throws<InvalidOperationException>(() => vertices.CollectRows([]));
        }
        Assert.Equal([row], held);
        Assert.Equal(row, vertices.Reference(outline));
        var longer = vertices.Reference([.. outline, Vector4.One], out var longerGeneration);
        Assert.NotEqual(row, longer);
        Assert.True(vertices.Flush());
        Assert.Equal([.. outline, Vector4.Zero], ReadRow<Vector4>("_HalvaneShapeVertices", row, 3));

        vertices.MaintenanceTick(300);
        Assert.True(vertices.TryReference(row, generation));
        Assert.False(vertices.TryReference(longer, longerGeneration));
        Assert.Equal(row, vertices.Reference(outline, ref row, ref generation));
        vertices.Release(row);
        Assert.False(vertices.TryReference(row, generation));
        Assert.Throws<ArgumentOutOfRangeException>(() => vertices.ReadRow(row));
    }

    [Theory]
    [InlineData(ShapeKind.RoundedRect, 8, 8, 0, 8, 4194304 + 128 * 16 + 11)]
    [InlineData(ShapeKind.RoundedRect, 1.5f / 16, 0, 0, 0, 4194304 + 2 * 16 + 1)]
    [InlineData(ShapeKind.RoundedRect, 0.5f / 16, 0, 0, 0, 0)]
    [InlineData(ShapeKind.Star, 0, 0, 0, 0, 0)]
    [InlineData(ShapeKind.RoundedRect, 8, 4, 0, 0, -1)]
    [InlineData(ShapeKind.RoundedRect, 60000, 0, 0, 0, -1)]
    [InlineData(ShapeKind.Star, 5, 0, 0, 0, -1)]
    public void Parameters_of_a_shape_fit_into_a_number_or_a_row(ShapeKind kind, float x, float y, float z, float w, float lane)
    {
        Vector4 parameters = new(x, y, z, w);
        var packed = ShapeParameterLane.Pack(kind, parameters);
        if (lane >= 0) Assert.Equal(lane, packed);
        else Assert.Equal(parameters, ShapeVertexAtlas.Instance.ReadRow((int)packed - 1)[0]);
    }

    [Fact]
    public void Deformed_glyphs_share_one_noise()
    {
        var table = DeformFieldTable.Instance;
        var row = table.Acquire();
        table.Write(row, new(1, 2, new(3, 4)));
        Assert.True(table.Flush());
        Assert.Equal(new(1, 2, 3, 4), ReadRow<Vector4>("_HalvaneDeformTable", row, 1)[0]);
        Assert.Equal((0.75f, 3072.75f), (DeformFieldTable.PackRowLane(0.75f, -1), DeformFieldTable.PackRowLane(0.75f, 2)));
        table.Release(row);
        var noise = DeformFieldTable.Hash(5, 3) * 255;
        Assert.Equal((ushort)(MathF.Round(noise.X) + 256 * MathF.Round(noise.Y)), ReadRow<ushort>("_HalvaneDeformNoise", 3, 64)[5]);

        Assert.Equal(-1, HashNoise.HashSigned(0, 0, 0));
        Assert.Equal(HashNoise.HashSigned(4, 7, 0), HashNoise.ValueSigned(4, 7));
        Assert.Equal((HashNoise.HashSigned(4, 7, 0) + HashNoise.HashSigned(5, 7, 0)) / 2, HashNoise.ValueSigned(4.5f, 7), 1e-6);
    }
}
