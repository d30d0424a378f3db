/*
 * Checks how copies of materials are made, shared, refreshed and destroyed, and how layer blends,
 * surface tiers and glyph codes turn into materials and numbers. Most of the tests bind a material
 * through a MaterialCloneRef, which holds one copy at a time and lets go of the last when it is
 * bound to another key. A sweep ends copies that nobody holds, and the host is stepped before the
 * tests look at IsDestroyed. The surface pool is reached through a static Instance, so its copies
 * aren't tied to one test, while NumberedPool gives a test a pool of its own.
 */
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane.Tests;

public sealed class MaterialPoolTests : IDisposable
{
    /// <summary>
    /// Initializers run in textual order, so the host has set the current Gpu before the material
    /// and the texture are made.
    /// </summary>
    readonly UploadHost m_host = new();
    readonly Material m_source = new(HalvaneCore.Shaders.Require(HalvaneCore.Shaders.Ui), "Source");
    readonly Texture m_atlas = new(1, 1, name: "Atlas");

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void Surfaces_with_the_same_blend_share_a_copy_that_follows_its_source()
    {
        MaterialCloneRef<SurfaceMaterialKey> first = default, second = default;
        var copy = SurfaceMaterialPool.Resolve(ref first, m_source, LayerBlend.Multiply, null)!;
        Assert.Same(copy, SurfaceMaterialPool.Resolve(ref second, m_source, LayerBlend.Multiply, null));
        Assert.Equal("Source (Multiply)", copy.Name);
        Assert.Equal((2, 10), (copy.GetInt(ShaderIds.SrcBlend), copy.GetInt(ShaderIds.DstBlend)));

        // The source changes after the copy was made. Resolving the same key again has to bring
        // the new value into the copy that both references share.
        m_source.SetFloat(ShaderIds.ZWrite, 1);
        SurfaceMaterialPool.Resolve(ref first, m_source, LayerBlend.Multiply, null);
        Assert.Equal(1, copy.GetFloat(ShaderIds.ZWrite));

        // A paint texture needs a copy even with the Normal blend, since the texture and its
        // keyword mustn't land on the source. This also moves the first reference off the Multiply
        // copy, which the second one still holds.
        var painted = SurfaceMaterialPool.Resolve(ref first, m_source, LayerBlend.Normal, m_atlas)!;
        Assert.Equal("Source (Normal, Atlas)", painted.Name);
        Assert.Same(m_atlas, painted.GetTexture(HalvaneShaderIds.PaintTexture));
        Assert.True(painted.IsKeywordOn("HALVANE_PAINT_TEXTURE") && !m_source.IsKeywordOn("HALVANE_PAINT_TEXTURE"));
        // Normal without a texture changes nothing, so the source itself comes back and the
        // painted copy is let go.
        Assert.Same(m_source, SurfaceMaterialPool.Resolve(ref first, m_source, LayerBlend.Normal, null));
        second.Release();
        m_host.Step();
        Assert.False(copy.IsDestroyed);
        // The step has moved the frame on by one since the last release, so 298 more make an age
        // of 299, one short of the 300 a copy may lie idle.
        SurfaceMaterialPool.Instance.Sweep(CoreLoop.Frame + 298, 300);
        m_host.Step();
        Assert.False(copy.IsDestroyed);
        SurfaceMaterialPool.Instance.Sweep(CoreLoop.Frame + 300, 300);
        m_host.Step();
        Assert.True(copy.IsDestroyed && painted.IsDestroyed);
    }

    [Fact]
    public void A_copy_that_was_displaced_lives_until_it_is_let_go()
    {
        var pool = new NumberedPool();
        MaterialCloneRef<int> reference = default;
        var old = reference.Bind(pool, 1, m_source)!;
        // Takes the entry out of the pool while the reference still holds its copy. The next Bind
        // with key 1 therefore builds a new copy, and letting go of the displaced one ends it
        // without a sweep.
        pool.InvalidateBySource(m_source);
        var replacement = reference.Bind(pool, 1, m_source);
        Assert.NotSame(old, replacement);
        m_host.Step();
        Assert.True(old.IsDestroyed);

        // With its source gone, Bind gives null and lets go of the replacement. The sweep then
        // ends that copy at once, though it hasn't been idle for 300 frames.
        m_source.DestroyNow();
        Assert.Null(reference.Bind(pool, 1, m_source));
        pool.Sweep(CoreLoop.Frame, 300);
        m_host.Step();
        Assert.True(replacement!.IsDestroyed);
        Assert.Null(new MaterialCloneRef<int>().Bind(pool, -1, m_atlas));
    }

    [Fact]
    public void A_surface_keeps_its_copy_when_the_next_one_cant_be_made()
    {
        var plain = new Material(ShaderLibrary.Parse("Plain.glsl", "#pragma shader Plain\n#pragma vertex\nvoid main() {}\n#pragma fragment\nvoid main() {}"));
        MaterialCloneRef<SurfaceMaterialKey> surface = default;
        var copy = SurfaceMaterialPool.Resolve(ref surface, m_source, LayerBlend.Multiply, null)!;
        // The plain shader can't take Multiply, so this throws. The reference must still hold the
        // old copy afterwards, or the sweep below, 300 frames ahead, would destroy it.
        Assert.Throws<InvalidOperationException>(() => SurfaceMaterialPool.Resolve(ref surface, plain, LayerBlend.Multiply, null));
        SurfaceMaterialPool.Instance.Sweep(CoreLoop.Frame + 300, 300);
        m_host.Step();
        Assert.False(copy.IsDestroyed);
        surface.Release();
    }

    sealed class NumberedPool : SharedMaterialClonePool<int>
    {
        /// <summary>
        /// A negative key stands for a copy that can't be made. It is checked before the cast, so a
        /// source that isn't a material, such as the atlas, does no harm with such a key.
        /// </summary>
        protected override Material? CreateClone(in int key, EngineObject source) => key < 0 ? null : new Material((Material)source);
    }

    [Fact]
    public void A_blend_needs_a_shader_that_takes_it()
    {
        var plain = new Material(ShaderLibrary.Parse("Plain.glsl", "#pragma shader Plain\n#pragma vertex\nvoid main() {}\n#pragma fragment\nvoid main() {}"));
        SurfaceMaterialPool.ValidateUse(plain, LayerBlend.Normal);
        Assert.Equal("Material 'Plain' does not implement the Halvane layer blend contract.",
            Assert.Throws<InvalidOperationException>(() => SurfaceMaterialPool.ValidateUse(plain, LayerBlend.Screen)).Message);
        // Only the start of the message is compared, because ArgumentOutOfRangeException appends
        // the parameter's name and value.
        foreach (var blend in (LayerBlend[])[LayerBlend.Inherit, (LayerBlend)4])
            Assert.StartsWith("Unsupported layer blend mode.", Assert.Throws<ArgumentOutOfRangeException>(() => BlendState.Resolve(blend)).Message);
        Assert.Equal((BlendFactor.OneMinusDstColor, BlendFactor.OneMinusSrcColor), BlendState.Resolve(LayerBlend.Exclusion));
    }

    [Fact]
    public void Materials_are_shared_by_tier()
    {
        Assert.Equal("Halvane UI", HalvaneMaterials.Ui(HalvaneSurfaceTier.Full).Name);
        var text = HalvaneMaterials.Ui(HalvaneSurfaceTier.Text);
        Assert.Equal(("Halvane UI Text", "HALVANE_TIER_TEXT"), (text.Name, text.Keywords.Single()));
        Assert.Same(text, HalvaneMaterials.Ui(HalvaneSurfaceTier.Text));
        Assert.NotSame(HalvaneMaterials.World(true, HalvaneSurfaceTier.Text), HalvaneMaterials.World(false, HalvaneSurfaceTier.Text));
    }

    [Fact]
    public void Surfaces_are_compiled_ahead_of_their_first_frame()
    {
        // The second host needs a real driver, so the first one is closed before it. The class's
        // own Dispose closes the first again after the test.
        m_host.Dispose();
        using var host = new UploadHost(draws: true);
        using var log = new LogCatcher();
        HalvaneSettings.SetInstance(new HalvaneSettings());
        var before = Gpu.Current.DrawCount;
        HalvaneMaterials.WarmUpUi(HalvaneSurfaceTier.Full);
        Assert.Equal(before + 1, Gpu.Current.DrawCount);
        Assert.Empty(log.Entries);
        // Fresh settings have the shader profile None, which has no Text surfaces, so warming
        // those up is refused, while Full costs exactly one draw.
        Assert.StartsWith("Text draws surfaces the shader profile None leaves out of the build.",
            Assert.Throws<ArgumentException>(() => HalvaneMaterials.WarmUpUi(HalvaneSurfaceTier.Text)).Message);
        HalvaneSettings.SetInstance(null);
    }

    /// <summary>
    /// Each expected value is the first argument, 2, plus a multiple of four: 0.1 adds 4, 0.5 adds
    /// 16, 2.375 adds 40 and 20 adds 128. The remainder of a division by four thus gives the 2
    /// back.
    /// </summary>
    [Theory]
    [InlineData(0f, 2f)]
    [InlineData(0.1f, 6f)]
    [InlineData(0.5f, 18f)]
    [InlineData(2.125f, 34f)]
    [InlineData(2.375f, 42f)]
    [InlineData(20f, 130f)]
    public void Corners_are_packed_with_the_way_a_glyph_is_covered(float cornerCode, float packed) =>
        Assert.Equal(packed, HalvaneCore.PackGlyphCoverage(2, cornerCode));
}
