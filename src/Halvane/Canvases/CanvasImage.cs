using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>
/// Shows a picture that was just drawn, such as a capture's, in the same frame. It lies where the picture does, whatever its own rectangle.
/// </summary>
public sealed class CanvasImage : Graphic, ILayoutIgnorer
{
    static readonly MeshBuilder vertices = new();
    static readonly Mesh scratch = new();

    ImageFrame frame;
    Matrix4x4 planeToLocal;
    Rect? imageRectangle;
    bool materialDirty = true;

    /// <summary>What the masks above last left.</summary>
    (Rect Clip, bool IsValid)? cullState;

    /// <summary>What the picture shows takes its own hits.</summary>
    public CanvasImage() => RaycastTarget = false;

    public bool IgnoresLayout => true;
    public override Material DefaultMaterial => HalvaneMaterials.CanvasImage;
    public override Texture? MainTexture => EngineObject.Exists(frame.Texture) ? frame.Texture : null;

    /// <summary>In the picture's plane.</summary>
    public Rect VisibleBounds => imageRectangle is { } only ? ImageBounds.Intersect(only, frame.Bounds) : frame.Bounds;

    /// <param name="image">One without a texture shows nothing.</param>
    /// <param name="imagePlaneToLocal">From its plane into the space of this graphic.</param>
    /// <param name="rectangle">Shows only this part of the plane.</param>
    public void Present(in ImageFrame image, in Matrix4x4 imagePlaneToLocal, Rect? rectangle = null)
    {
        var (texture, geometry) = (MainTexture, Geometry());
        (frame, planeToLocal, imageRectangle) = (image, imagePlaneToLocal, rectangle);
        if (!IsActiveAndEnabled) return;
        if (geometry != Geometry()) UpdateGeometry();
        if (materialDirty || texture != MainTexture) UpdateMaterial();

        (Rect, Matrix4x4, Matrix4x4, bool) Geometry() => (VisibleBounds, frame.PlaneToTexture, planeToLocal, MainTexture is null);
    }

    public override void SetMaterialDirty()
    {
        materialDirty = true;
        base.SetMaterialDirty();
    }

    public override void SetClipRect(Rect clip, bool isValid)
    {
        // A mask that goes says only this.
        if (!isValid) cullState = null;
        base.SetClipRect(clip, isValid);
    }

    public override void Cull(Rect clip, bool isValid)
    {
        cullState = (clip, isValid);
        SetCull(MainTexture is null || !isValid || !clip.Overlaps(Clipping.ToRootCanvas(Node, ImageBounds.Transform(planeToLocal, VisibleBounds))));
    }

    protected override void UpdateMaterial()
    {
        base.UpdateMaterial();
        materialDirty = false;
    }

    protected override void UpdateGeometry()
    {
        vertices.Clear();
        if (MainTexture is not null && !ImageBounds.IsEmpty(VisibleBounds)) vertices.AddQuad(VisibleBounds, default, (Color32)Color);
        foreach (ref var corner in vertices.Vertices)
        {
            corner.Uv0 = new(Vector3.Transform(corner.Position, frame.PlaneToTexture).AsVector2(), 0, 0);
            corner.Position = Vector3.Transform(corner.Position, planeToLocal);
        }
        vertices.Fill(scratch);
        CanvasGeometry.SetMesh(CanvasRenderer, scratch);
        if (cullState is var (clip, isValid)) Cull(clip, isValid);
    }
}
