using System.Numerics;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Drawing;

/// <summary>
/// Looks along its node's z axis at the world. A new one, placed before the middle of the picture, sees exactly what the canvases cover.
/// Screen points are pixels from the window's lower left corner.
/// </summary>
public sealed class Camera : Component
{
    static readonly List<Camera> s_all = [];

    /// <summary>The enabled cameras in the order in which they draw.</summary>
    public static IReadOnlyList<Camera> All => s_all;

    /// <summary>Cameras of a higher order draw later, over the others.</summary>
    public int Order
    {
        get;
        set
        {
            field = value;
            if (s_all.Remove(this)) Insert();
        }
    }

    /// <summary>Draws only as a part of another camera's <see cref="Stack"/>.</summary>
    public bool IsOverlay { get; set; }

    /// <summary>Overlay cameras that draw over this one, in their order.</summary>
    public List<Camera> Stack { get; } = [];

    /// <summary>Without perspective everything is as large as it is, near or far.</summary>
    public bool IsOrthographic { get; set; } = true;

    /// <summary>Half the height that is seen, in units of the world.</summary>
    public float OrthographicSize { get; set; } = UiScreen.ReferenceSize.Y / 2;

    /// <summary>The angle from the lower to the upper edge, in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    public float Near { get; set; } = 0.3f;
    public float Far { get; set; } = 10_000;

    /// <summary>One bit for each layer that is seen.</summary>
    public int CullingMask { get; set; } = -1;

    /// <summary>The part of the picture that is drawn into, as shares of it.</summary>
    public Rect ViewportRect { get; set; } = new(0, 0, 1, 1);

    /// <summary>Draws here instead of the window.</summary>
    public RenderTarget? Target { get; set; }

    /// <summary>Fills the viewport first; null leaves what is there.</summary>
    public Color? ClearColor { get; set; }

    public Rect PixelRect
    {
        get
        {
            var whole = Target is null ? UiScreen.Viewport : new Rect(0, 0, Target.Width, Target.Height);
            return new Rect(whole.Position + ViewportRect.Position * whole.Size, ViewportRect.Size * whole.Size);
        }
    }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Node.Rotation);

    public Matrix4x4 WorldToCamera => Matrix4x4.CreateLookToLeftHanded(Node.Position, Forward, Vector3.Transform(Vector3.UnitY, Node.Rotation));

    public Matrix4x4 Projection
    {
        get
        {
            var aspect = PixelRect is { Height: > 0 } pixels ? pixels.Width / pixels.Height : 1;
            return IsOrthographic
                ? Matrix4x4.CreateOrthographicLeftHanded(2 * OrthographicSize * aspect, 2 * OrthographicSize, Near, Far)
                : Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(float.DegreesToRadians(FieldOfView), aspect, Near, Far);
        }
    }

    public Matrix4x4 WorldToClip => WorldToCamera * Projection;

    /// <summary>X and y are 0 to 1 across <see cref="PixelRect"/>, z is the distance along the view.</summary>
    public Vector3 WorldToViewport(Vector3 world)
    {
        var clip = Vector4.Transform(world, WorldToClip);
        var depth = Vector3.Dot(world - Node.Position, Forward);
        return clip.W == 0 ? new Vector3(0, 0, depth) : new Vector3((clip.X / clip.W + 1) / 2, (clip.Y / clip.W + 1) / 2, depth);
    }

    public Vector3 ViewportToWorld(Vector3 viewport)
    {
        var ray = ViewportRay(new Vector2(viewport.X, viewport.Y));
        var depthOfOrigin = Vector3.Dot(ray.Origin - Node.Position, Forward);
        return ray.At((viewport.Z - depthOfOrigin) / Vector3.Dot(ray.Direction, Forward));
    }

    public Vector3 WorldToScreen(Vector3 world)
    {
        var (viewport, pixels) = (WorldToViewport(world), PixelRect);
        return new Vector3(pixels.X + viewport.X * pixels.Width, pixels.Y + viewport.Y * pixels.Height, viewport.Z);
    }

    public Vector3 ScreenToWorld(Vector3 screen) => ViewportToWorld(new Vector3(ToViewport(new Vector2(screen.X, screen.Y)), screen.Z));

    /// <summary>From the near plane through a point of the screen.</summary>
    public Ray ScreenRay(Vector2 screen) => ViewportRay(ToViewport(screen));

    /// <summary>Whether a node's layer is one that this camera draws.</summary>
    public bool Sees(Node node) => (CullingMask & 1 << node.Layer) != 0;

    protected override void OnEnabled() => Insert();

    protected override void OnDisabled() => s_all.Remove(this);

    void Insert()
    {
        var place = s_all.FindIndex(c => c.Order > Order);
        s_all.Insert(place < 0 ? s_all.Count : place, this);
    }

    Vector2 ToViewport(Vector2 screen) => (screen - PixelRect.Position) / PixelRect.Size;

    Ray ViewportRay(Vector2 viewport)
    {
        if (!Matrix4x4.Invert(WorldToClip, out var toWorld)) return new Ray(Node.Position, Forward);
        var point = viewport * 2 - Vector2.One;
        var (near, far) = (Unproject(0), Unproject(1));
        return new Ray(near, Vector3.Normalize(far - near));

        Vector3 Unproject(float depth)
        {
            var world = Vector4.Transform(new Vector4(point, depth, 1), toWorld);
            return new Vector3(world.X, world.Y, world.Z) / world.W;
        }
    }
}
