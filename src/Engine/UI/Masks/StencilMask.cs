/*
 * Turns the graphic on the same node into a stencil mask. When the graphic asks for its material,
 * ModifyMaterial swaps in a copy that marks the drawn pixels and gives the canvas renderer a
 * second copy that takes the mark away again. Enabling and disabling both mark the graphic dirty
 * and refresh the clipping below, so that materials are chosen anew.
 */
using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.UI;

/// <summary>Shows of the graphics below only what lies on the visible pixels of the graphic beside it.</summary>
public sealed class StencilMask : UiComponent, IMaterialModifier, IRaycastFilter
{
    /// <summary>The stencil buffer has a bit for each mask inside another.</summary>
    const int MostDepth = 8;

    bool m_showsGraphic = true;
    Material? m_writing, m_clearing;

    /// <summary>False leaves the mask's own picture out.</summary>
    public bool ShowsGraphic
    {
        get => m_showsGraphic;
        set
        {
            if (m_showsGraphic == value) return;
            m_showsGraphic = value;
            Graphic?.SetMaterialDirty();
        }
    }

    public Graphic? Graphic => IsAttached ? Node.GetComponent<Graphic>() : null;

    public bool IsMasking => IsActiveAndEnabled && Graphic is { IsActiveAndEnabled: true };

    /// <summary>
    /// Returns the material unchanged while nothing is masked or the nesting is too deep.
    /// </summary>
    public Material ModifyMaterial(Material material)
    {
        if (!IsMasking || Graphic is not { } graphic) return material;
        var depth = Clipping.StencilDepth(Node);
        if (depth >= MostDepth)
        {
            Log.Warning($"Masks are nested more than {MostDepth} deep.", this);
            return material;
        }
        // At depth 2, bit is 4 and above is 3: writing turns 3 into 7 only where both outer masks
        // overlap, and clearing puts 3 back.
        var bit = 1 << depth;
        var above = bit - 1;
        // Without colours the graphic still writes its stencil bits, so a hidden mask keeps
        // masking.
        var shown = m_showsGraphic ? ColorMask.All : ColorMask.None;
        var (writing, clearing) = depth == 0
            ? (new StencilState(1, StencilOperation.Replace, CompareFunction.Always, shown),
               new StencilState(1, StencilOperation.Zero, CompareFunction.Always, ColorMask.None))
            : (new StencilState(bit | above, StencilOperation.Replace, CompareFunction.Equal, shown, above, bit | above),
               new StencilState(above, StencilOperation.Replace, CompareFunction.Equal, ColorMask.None, above, bit | above));

        var (oldWriting, oldClearing) = (m_writing, m_clearing);
        // New copies are added before the old ones are removed, so a copy that stays the same
        // never drops to zero users.
        m_writing = StencilMaterials.Add(material, writing);
        m_writing.SetKeyword(StencilMaterials.AlphaClip, true);
        m_clearing = StencilMaterials.Add(material, clearing);
        StencilMaterials.Remove(oldWriting);
        StencilMaterials.Remove(oldClearing);

        graphic.CanvasRenderer.HasPopInstruction = true;
        graphic.CanvasRenderer.PopMaterialCount = 1;
        graphic.CanvasRenderer.SetPopMaterial(m_clearing);
        return m_writing;
    }

    /// <summary>
    /// Tests the whole rectangle, transparent pixels included.
    /// </summary>
    public bool IsHit(System.Numerics.Vector2 screen) => !IsMasking || Rect.Contains(screen);

    protected override void OnEnabled() => Refresh();

    protected override void OnDisabled()
    {
        if (Graphic is { } graphic)
        {
            graphic.CanvasRenderer.HasPopInstruction = false;
            graphic.CanvasRenderer.PopMaterialCount = 0;
        }
        StencilMaterials.Remove(m_writing);
        StencilMaterials.Remove(m_clearing);
        m_writing = m_clearing = null;
        Refresh();
    }

    void Refresh()
    {
        Graphic?.SetMaterialDirty();
        Clipping.RefreshBelow(Node);
    }
}
