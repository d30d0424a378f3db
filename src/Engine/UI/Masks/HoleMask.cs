using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.UI;

/// <summary>
/// Lets the graphic beside it be cut by every <see cref="Hole"/> below: a dark layer with a lit place in it, whose edge is as soft as the
/// hole's picture. The layer is drawn after its children, so that nothing else should lie below it.
/// </summary>
public sealed class HoleMask : UiComponent, IMaterialModifier
{
    Material? m_marking, m_drawing;

    // The layer's alpha is marked in the picture, the holes take it away, and what is left says how much of the layer is drawn.
    public Material ModifyMaterial(Material material)
    {
        m_marking = Copy(material, BlendFactor.One, BlendFactor.Zero, ColorMask.Alpha);
        m_drawing = Copy(material, BlendFactor.DstAlpha, BlendFactor.OneMinusDstAlpha, ColorMask.All);
        m_drawing.SetKeyword("OPAQUE", true);
        if (Node.GetComponent<Graphic>()?.CanvasRenderer is { } renderer)
        {
            renderer.HasPopInstruction = true;
            renderer.PopMaterialCount = 1;
            renderer.SetPopMaterial(m_drawing);
        }
        return m_marking;
    }

    protected override void OnEnabled() => Refresh();

    protected override void OnDisabled()
    {
        if (Node.GetComponent<Graphic>()?.CanvasRenderer is { } renderer)
        {
            renderer.HasPopInstruction = false;
            renderer.PopMaterialCount = 0;
        }
        Refresh();
    }

    internal static Material Copy(Material material, BlendFactor source, BlendFactor target, ColorMask colors)
    {
        var copy = new Material(material);
        copy.SetInt(ShaderIds.SrcBlend, (int)source);
        copy.SetInt(ShaderIds.DstBlend, (int)target);
        copy.SetInt(ShaderIds.ColorMask, (int)colors);
        return copy;
    }

    void Refresh() => Node.GetComponent<Graphic>()?.SetMaterialDirty();
}

/// <summary>Turns the graphic beside it into a hole of the <see cref="HoleMask"/> above.</summary>
public sealed class Hole : UiComponent, IMaterialModifier
{
    public Material ModifyMaterial(Material material) => HoleMask.Copy(material, BlendFactor.Zero, BlendFactor.OneMinusSrcAlpha, ColorMask.Alpha);

    protected override void OnEnabled() => Node.GetComponent<Graphic>()?.SetMaterialDirty();
    protected override void OnDisabled() => Node.GetComponent<Graphic>()?.SetMaterialDirty();
}
