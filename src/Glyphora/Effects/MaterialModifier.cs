using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

public enum MaterialRenderOrder : byte
{
    /// <summary>The material alone draws the glyphs.</summary>
    Replace,

    /// <summary>It draws over them.</summary>
    Keep,
}

/// <summary>Draws its ranges with a shader of one's own, which includes CustomText.glsl.</summary>
[GenerateParameters]
[TypeGroup("Appearance", 10), TypeDescription("Applies a custom material to a text range through a dedicated sub-mesh and renderer.")]
public partial class MaterialModifier : SubMeshModifier, ILayer, IModifierCommitChanges
{
    [StateProperty(nameof(ApplyMaterialChange))] Material? material;
    [StateProperty(nameof(MarkMeshDirty))] MaterialRenderOrder renderOrder;

    /// <summary>
    /// Tie-break for this modifier's sub-mesh (lower renders first). Order relative to other modifiers follows their position in Styles.
    /// </summary>
    [StateProperty(nameof(MarkMeshDirty))] int sortIndex;

    // What the shader gets in these channels of every vertex.
    [StateProperty(nameof(MarkMeshDirty))] Vector4 constantUv2;
    [StateProperty(nameof(MarkMeshDirty))] Vector4 constantUv3;

    /// <summary>
    /// Room around each glyph for what the shader draws there, in glyph heights. Negative takes the shader's _HalvaneMeshPadding.
    /// </summary>
    [StateProperty(nameof(ApplyQuadPaddingChange))] float quadPaddingOverride = -1;

    /// <summary>Draws with a copy of the material. Without one, changes of the material show at once.</summary>
    [StateProperty(nameof(MarkMeshDirty))] bool cloneMaterial = true;

    /// <summary>Tint multiplied into the vertex color the custom material receives.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter] Color32 tint = TextPaint.White;

    public MaterialGlyphWriter? glyphDataWriter;

    PooledBuffer<EffectRange> ranges;
    EffectRange currentRange;
    MaterialCloneRef<int> textClone;
    int emittedCount;

    // What other threads may know of the material.
    bool shaderValid, shaderValidationLogged;
    float activePadding;

    readonly record struct EffectRange(TextRange Range, Color32 Tint, string? Parameter);

    public override bool ClaimsFill => renderOrder == MaterialRenderOrder.Replace;
    public GlyphoraCommitChanges CommitChanges => GlyphoraCommitChanges.Appearance;

    protected internal override void PrepareForParallel()
    {
        shaderValid = EngineObject.Exists(material);
        if (!shaderValid && !shaderValidationLogged) Log.Error($"[MaterialModifier] material is not assigned on {Owner?.Name}.", Owner);
        shaderValidationLogged = !shaderValid;
        activePadding = quadPaddingOverride >= 0 ? quadPaddingOverride
            : shaderValid && material!.HasProperty(HalvaneShaderIds.MeshPadding) ? Math.Max(material.GetFloat(HalvaneShaderIds.MeshPadding), 0)
            : 0;
    }

    protected override void OnEnable()
    {
        ranges.Clear();
        base.OnEnable();
    }

    protected override void OnDestroy()
    {
        textClone.Release();
        ranges.Return();
        base.OnDestroy();
    }

    protected override void BeforeApply() => ranges.Clear();
    protected override void OnBeforeRebuild() => emittedCount = 0;
    bool ILayer.ClaimsFillOf(int cluster) => ClaimsFill && IsInitialized && shaderValid && TryFindRange(cluster, out _);
    protected override int GetSortIndex() => sortIndex;

    protected override void OnApply(in RangeApplyContext context) =>
        ranges.Add(new(context.Segment.Range, Param.Tint.Resolve(this, context), context.Parameters.ResolvedValue));

    protected override bool ShouldIncludeCurrentGlyph() => shaderValid && TryFindRange(Generator.currentCluster, out currentRange);

    bool TryFindRange(int cluster, out EffectRange found)
    {
        foreach (var range in ranges.Span)
        {
            found = range;
            if (range.Range.Contains(cluster)) return true;
        }
        found = default;
        return false;
    }

    protected override void OnQuadAppended(int vertexStart)
    {
        var generator = Generator;
        var face = generator.faceBaseIdx;
        if (activePadding > 0 && !generator.font!.IsColor && generator.FaceGlyphH(face) is >= 1e-6f and var height)
            ExpandSubMeshQuad(vertexStart, generator.ReserveReach(face, 0.5f / height, activePadding, raise: true));

        TintQuad(SubMeshColors.Slice(vertexStart, 4), currentRange.Tint);
        if (ClaimsFill) generator.baseFaceClaimed = true;
        else TintQuad(generator.Colors.AsSpan(face, 4), currentRange.Tint);

        var (uv2, uv3) = (constantUv2, constantUv3);
        glyphDataWriter?.Invoke(
            new(generator.currentCluster, emittedCount, generator.cursorX, generator.baselineY, generator.height, currentRange.Parameter), ref uv2, ref uv3);
        if (uv2 != default) SetSubMeshUv2Quad(vertexStart, uv2);
        if (uv3 != default) SetSubMeshUv3Quad(vertexStart, uv3);
        emittedCount++;
    }

    protected override Material? GetMaterial()
    {
        if (cloneMaterial && EngineObject.Exists(material))
            return textClone.Bind(GlyphoraCustomMaterialCache.Instance, material.InstanceId, material);
        textClone.Release();
        return EngineObject.Exists(material) ? material : null;
    }

    static void TintQuad(Span<Color32> quad, Color32 tint)
    {
        foreach (ref var c in quad)
            c = new((byte)(c.R * tint.R / 255), (byte)(c.G * tint.G / 255), (byte)(c.B * tint.B / 255), (byte)(c.A * tint.A / 255));
    }

    void ApplyMaterialChange(StateMember member)
    {
        shaderValidationLogged = false;
        MarkMeshDirty(member);
    }

    /// <summary>What rounding does to a value is no reason for a new mesh.</summary>
    void ApplyQuadPaddingChange(StateMember member, float previous, ref float current)
    {
        if (Math.Abs(current - previous) < Math.Max(1e-6f * Math.Max(Math.Abs(previous), Math.Abs(current)), 8 * float.Epsilon))
            current = previous;
        else MarkMeshDirty(member);
    }
}
