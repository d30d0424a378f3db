/*
 * Gives each pair of source material and outer stencil bits a copy that suits a transparent
 * target. A copy is brought up to date in OnRebind at its first rebind after BeginCapture, and
 * left alone at later ones until the next BeginCapture. The refreshed set keeps track of that.
 */
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>Copies of materials that can draw into a capture: they blend rightly onto nothing, and know of no mask outside it.</summary>
public sealed class CanvasCaptureMaterialPool : SharedMaterialClonePool<CanvasCaptureMaterialKey>
{
    readonly HashSet<Material> refreshed = [];

    CanvasCaptureMaterialPool() { }

    public static CanvasCaptureMaterialPool Instance => field ??= new();

    /// <summary>From now on each copy follows its source once more.</summary>
    public void BeginCapture() => refreshed.Clear();

    protected override Material CreateClone(in CanvasCaptureMaterialKey key, EngineObject source) =>
        new(ResolveShader(key.Source), $"{key.Source.Name} (Canvas group)") { HideFlags = HideFlags.HiddenAndNotSaved };

    protected override void OnRebind(Material runtime, in CanvasCaptureMaterialKey key, EngineObject source)
    {
        if (refreshed.Contains(runtime)) return;
        runtime.Shader = ResolveShader(key.Source);
        // This brings back the source's own depth test and stencil values, so the changes below
        // have to be made after it, each time.
        runtime.CopyPropertiesFrom(key.Source);
        runtime.SetInt(ShaderIds.ZTestMode, (int)CompareFunction.Always);
        // Clears the bits of masks outside the capture: with inherited bits 1, a stencil value of
        // 3 becomes 2.
        foreach (var id in (ReadOnlySpan<int>)[ShaderIds.Stencil, ShaderIds.StencilReadMask, ShaderIds.StencilWriteMask])
            if (runtime.GetInt(id) is var bits && (bits & key.InheritedStencil) != 0) runtime.SetInt(id, bits & ~key.InheritedStencil);
        refreshed.Add(runtime);
    }

    /// <summary>
    /// A shader that is neither replaced here nor tagged as premultiplied makes the bind throw,
    /// instead of giving a picture with wrong alpha.
    /// </summary>
    static Shader ResolveShader(Material source) => source.Shader.Name switch
    {
        HalvaneCore.Shaders.World or HalvaneCore.Shaders.WorldLit => HalvaneCore.Shaders.Require(HalvaneCore.Shaders.Ui),
        "UI/Default" => HalvaneCore.Shaders.Require(HalvaneCore.Shaders.CanvasCapture),
        _ when source.Shader.FindTag("CanvasGroupAlpha") == "Premultiplied" => source.Shader,
        var name => throw new NotSupportedException(
            $"Shader '{name}' on material '{source.Name}' has no Canvas group alpha contract. " +
            "Use correct transparent-target RGB and alpha blending, then declare CanvasGroupAlpha=Premultiplied in its SubShader tags."),
    };
}
