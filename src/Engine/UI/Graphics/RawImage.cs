using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.UI;

/// <summary>Shows any texture, such as one that is drawn while the game runs.</summary>
public class RawImage : Graphic
{
    Texture? m_texture;
    Rect m_uvRect = new(0, 0, 1, 1);

    public Texture? Texture
    {
        get => m_texture;
        set
        {
            if (m_texture == value) return;
            m_texture = value;
            SetVerticesDirty();
            SetMaterialDirty();
        }
    }

    /// <summary>The part of the texture that is shown; beyond 0 to 1 it depends on the texture's wrap.</summary>
    public Rect UvRect
    {
        get => m_uvRect;
        set
        {
            if (m_uvRect == value) return;
            m_uvRect = value;
            SetVerticesDirty();
        }
    }

    public override Texture? MainTexture => m_texture;

    protected override void PopulateMesh(MeshBuilder mesh) => mesh.AddQuad(Rect.Rect, m_uvRect, (Color32)Color);
}
