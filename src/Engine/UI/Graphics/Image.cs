using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.UI;

public enum ImageType
{
    Simple,
    /// <summary>The sprite's border keeps its width, the middle is stretched.</summary>
    Sliced,
    /// <summary>The sprite's border keeps its width, the middle is repeated.</summary>
    Tiled,
    /// <summary>Only a share of the picture is shown: see <see cref="Image.FillAmount"/>.</summary>
    Filled,
}

public enum FillMethod
{
    /// <summary>From the left (origin 0) or the right (1).</summary>
    Horizontal,
    /// <summary>From the bottom (origin 0) or the top (1).</summary>
    Vertical,
    /// <summary>Around a corner: bottom left, top left, top right, bottom right.</summary>
    Radial90,
    /// <summary>Around the middle of an edge: bottom, left, top, right.</summary>
    Radial180,
    /// <summary>Around the centre, beginning at the bottom, right, top or left.</summary>
    Radial360,
}

/// <summary>Shows a sprite, or a plain rectangle without one.</summary>
public class Image : Graphic, ILayoutElement
{
    Sprite? m_sprite, m_overrideSprite;
    ImageType m_type;
    FillMethod m_fillMethod = FillMethod.Radial360;
    bool m_preservesAspect, m_fillsCenter = true, m_fillsClockwise = true;
    float m_fillAmount = 1, m_pixelsPerUnitMultiplier = 1;
    int m_fillOrigin;

    public Image() { }

    public Image(Sprite? sprite) => m_sprite = sprite;

    public Sprite? Sprite
    {
        get => m_sprite;
        set
        {
            if (m_sprite == value) return;
            var isSameSize = m_sprite?.Size == value?.Size && m_sprite?.Border == value?.Border;
            m_sprite = value;
            OnSpriteChanged(isSameSize);
        }
    }

    /// <summary>Shown for a while in place of <see cref="Sprite"/>.</summary>
    public Sprite? OverrideSprite
    {
        get => m_overrideSprite;
        set
        {
            if (m_overrideSprite == value) return;
            m_overrideSprite = value;
            OnSpriteChanged(isSameSize: false);
        }
    }

    public ImageType Type
    {
        get => m_type;
        set
        {
            if (m_type == value) return;
            Change(ref m_type, value);
            SetLayoutDirty();
        }
    }

    /// <summary>Keeps the sprite's shape and leaves a part of the rectangle empty, on the sides away from the pivot.</summary>
    public bool PreservesAspect { get => m_preservesAspect; set => Change(ref m_preservesAspect, value); }

    /// <summary>False leaves only the border of a sliced or tiled sprite.</summary>
    public bool FillsCenter { get => m_fillsCenter; set => Change(ref m_fillsCenter, value); }

    public FillMethod FillMethod { get => m_fillMethod; set => Change(ref m_fillMethod, value); }
    public float FillAmount { get => m_fillAmount; set => Change(ref m_fillAmount, Math.Clamp(value, 0, 1)); }
    public bool FillsClockwise { get => m_fillsClockwise; set => Change(ref m_fillsClockwise, value); }

    /// <summary>Where the filling begins, as <see cref="UI.FillMethod"/> counts it.</summary>
    public int FillOrigin { get => m_fillOrigin; set => Change(ref m_fillOrigin, value); }

    /// <summary>Above 1 the border of a sliced sprite and the tiles are smaller.</summary>
    public float PixelsPerUnitMultiplier { get => m_pixelsPerUnitMultiplier; set => Change(ref m_pixelsPerUnitMultiplier, Math.Max(value, 0.01f)); }

    /// <summary>How much smaller than the sprite says it is shown: 1 on all canvases that don't ask for another size.</summary>
    float UnitScale => 100 / (Canvas?.ReferencePixelsPerUnit ?? 100);

    public override Texture? MainTexture => ShownSprite?.Texture;

    Sprite? ShownSprite => m_overrideSprite ?? m_sprite;

    /// <summary>Makes the rectangle as large as the sprite.</summary>
    public void SetNativeSize()
    {
        if (ShownSprite is not { } sprite) return;
        Rect.AnchorMax = Rect.AnchorMin;
        Rect.SizeDelta = sprite.Size / UnitScale;
    }

    public void MeasureLayout(int axis) { }

    public LayoutLength GetLayoutLength(int axis)
    {
        if (ShownSprite is not { } sprite) return new(0, 0);
        return new(0, (m_type is ImageType.Sliced or ImageType.Tiled ? sprite.Border.Sum : sprite.Size)[axis] / UnitScale);
    }

    protected override void PopulateMesh(MeshBuilder mesh)
    {
        var color = (Color32)Color;
        if (ShownSprite is not { } sprite)
        {
            if (m_type == ImageType.Filled) ImageMesh.AddFilled(mesh, Rect.Rect, new(0, 0, 1, 1), color, m_fillMethod, m_fillOrigin, m_fillAmount, m_fillsClockwise);
            else mesh.AddQuad(Rect.Rect, new(0, 0, 1, 1), color);
            return;
        }
        var scale = UnitScale * m_pixelsPerUnitMultiplier;
        switch (m_type)
        {
            case ImageType.Sliced when sprite.Border != default: ImageMesh.AddSliced(mesh, Rect.Rect, sprite, scale, color, m_fillsCenter); break;
            case ImageType.Tiled: ImageMesh.AddTiled(mesh, Rect.Rect, sprite, scale, color, m_fillsCenter); break;
            case ImageType.Filled:
                ImageMesh.AddFilled(mesh, Area(sprite), sprite.UvRect, color, m_fillMethod, m_fillOrigin, m_fillAmount, m_fillsClockwise);
                break;
            default: mesh.AddQuad(Area(sprite), sprite.UvRect, color); break;
        }
    }

    Rect Area(Sprite sprite)
    {
        var area = Rect.Rect;
        if (!m_preservesAspect || sprite.Size.X <= 0 || sprite.Size.Y <= 0) return area;
        var size = sprite.Size * Math.Min(area.Width / sprite.Size.X, area.Height / sprite.Size.Y);
        return new(area.Position + (area.Size - size) * Rect.Pivot, size);
    }

    void OnSpriteChanged(bool isSameSize)
    {
        if (!isSameSize) SetLayoutDirty();
        SetVerticesDirty();
        SetMaterialDirty();
    }

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        SetVerticesDirty();
    }
}
