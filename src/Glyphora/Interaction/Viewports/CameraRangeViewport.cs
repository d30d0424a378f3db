using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>Scrolls a text in the world by moving the camera. It doesn't notice when others move it.</summary>
public sealed partial class CameraRangeViewport : RangeViewportAdapter
{
    /// <summary>
    /// In viewport units, where the view is 1 across. A smaller shift counts as already in view,
    /// which saves a move and a refresh.
    /// </summary>
    const float LeastMove = 1e-5f;

    [StateProperty(nameof(RefreshViewport))] Camera? targetCamera;

    /// <summary>What is moved, if not the camera itself.</summary>
    [StateProperty(nameof(RefreshViewport))] Node? moveTarget;

    /// <summary>Pixels that stay between a range and the edge of the view.</summary>
    [NumberStateProperty(nameof(RefreshViewport), Min = 0)] float padding = 16;

    Camera Camera => Exists(targetCamera) ? targetCamera : throw new InvalidOperationException("CameraRangeViewport requires a Camera.");

    protected override Rect ResolveVisibleWindow()
    {
        if (!CameraView.TryProject(Camera, ValidText.Rect, out var view))
            throw new InvalidOperationException("Camera viewport rays do not intersect the Glyphora plane.");
        ValidText.ProjectedScaleOverride = CameraView.PixelsPerUnit(Camera, ValidText.Rect);
        return view;
    }

    protected override void RevealRange(in RangeScrollRequest request)
    {
        var (camera, bounds) = (Camera, request.Bounds);
        var (min, max, depth) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity), 0f);
        for (var i = 0; i < 4; i++)
        {
            // Corners 0 and 1 are at the left, 2 and 3 at the right; even ones have the lower y.
            // All four are needed, as a text turned against the camera can have its extremes at
            // any of them.
            var corner = camera.WorldToViewport(request.Text.Node.TransformPoint(new(i < 2 ? bounds.XMin : bounds.XMax, i % 2 == 0 ? bounds.YMin : bounds.YMax, 0)));
            if (corner.Z <= 0) throw new InvalidOperationException("CameraRangeViewport cannot reveal a range behind the configured camera.");
            (min, max, depth) = (Vector2.Min(min, corner.AsVector2()), Vector2.Max(max, corner.AsVector2()), depth + corner.Z / 4);
        }
        // Turns pixels into parts of the view: 16 pixels of 800 are 0.02. The lower limit of 1
        // prevents division by zero in an empty view.
        var margin = new Vector2(padding) / Vector2.Max(camera.PixelRect.Size, Vector2.One);
        // With a margin of 0.02, a range from 0.9 to 1.1 gives -0.12, one that starts at -0.1
        // gives 0.12, and one that fits gives 0.
        var shift = new Vector2(Correction(min.X, max.X, margin.X), Correction(min.Y, max.Y, margin.Y));
        if (shift.Length() < LeastMove) return;
        var centre = (min + max) / 2;
        // The range should move by the shift, so the camera goes the opposite way, hence the
        // minus. Taking two points at the corners' mean depth turns the viewport distance into a
        // world distance.
        Move(camera.ViewportToWorld(new(centre - shift, depth)) - camera.ViewportToWorld(new(centre, depth)));
    }

    /// <summary>What is too large for the view shows its left or lower edge.</summary>
    static float Correction(float min, float max, float margin) => min < margin ? margin - min : Math.Min(1 - margin - max, 0);

    /// <summary>
    /// The y is negated because scroll distances point down. TransformNormal leaves out the node's
    /// position, as this is a distance and not a place.
    /// </summary>
    protected override void ScrollViewport(double dx, double dy) => Move(Vector3.TransformNormal(new((float)dx, (float)-dy, 0), ValidText.Node.LocalToWorld));

    void Move(Vector3 by)
    {
        (Exists(moveTarget) ? moveTarget : Camera.Node).Position += by;
        RefreshVisibleWindow();
    }
}
