using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Shows all of a texture: turned, mirrored, or fitted in its own proportions.</summary>
public partial class HVRawImage : RawImage
{
    static readonly MeshBuilder builder = new();
    static readonly Mesh scratch = new();

    [StateProperty(nameof(SetVerticesDirty))] bool preserveAspectRatio;
    [StateField(nameof(SetVerticesDirty))] int rotateId;
    [StateField(nameof(SetVerticesDirty))] Vector2Int flip;

    /// <summary>The quad turns with the texture: on its side it may stand out of the rectangle.</summary>
    public RotationMode Rotation
    {
        get => (RotationMode)rotateId;
        set => SetRotateIdState((int)value);
    }

    /// <summary>After it is turned.</summary>
    public (bool X, bool Y) Flip
    {
        get => (flip.X != 0, flip.Y != 0);
        set => SetFlipState(new(value.X ? 1 : 0, value.Y ? 1 : 0));
    }

    /// <summary>The largest rectangle of the texture's proportions that fits. The pivot stays where it is.</summary>
    public Rect MeshRect
    {
        get
        {
            var (room, aspect) = (Rect.Rect, Aspect);
            var size = room.Width <= room.Height * aspect
                ? new Vector2(room.Width, room.Width / aspect)
                : new(room.Height * aspect, room.Height);
            return new(room.Position + (room.Size - size) * Rect.Pivot, size);
        }
    }

    protected virtual float Aspect => MainTexture is { } texture ? (float)texture.Width / texture.Height : 1;

    /// <summary>The last word on the mesh, also on an empty one.</summary>
    protected virtual void OnMeshFilled(Mesh mesh) { }

    protected override void UpdateGeometry()
    {
        builder.Clear();
        if (Rect is { Width: > 0, Height: > 0 }) FillQuad();
        builder.Fill(scratch);
        OnMeshFilled(scratch);
        CanvasGeometry.SetMesh(CanvasRenderer, scratch);
    }

    void FillQuad()
    {
        builder.AddQuad(preserveAspectRatio ? MeshRect : Rect.Rect, new(0, 0, 1, 1), (Color32)Color);
        foreach (ref var vertex in builder.Vertices)
            vertex.Position = new(Rotation.Apply(vertex.Position.AsVector2(), flip.X == 1, flip.Y == 1, Rect.Rect.Center), 0);
    }
}
