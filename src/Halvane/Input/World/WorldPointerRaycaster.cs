/*
 * Turns a pointer's position into hits on registered world targets, as seen by the camera on the
 * same node. The event system knows it only while it is enabled. Raycast walks the shared list of
 * targets, drops those that the pointer misses, and lets IsOccluded test the rest against box
 * colliders. Hits are appended in list order with their distance and sorting values; nothing is
 * sorted here.
 */
using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>Beside a camera: lets pointers hit what it sees of the <see cref="WorldPointerTargets"/>.</summary>
public sealed class WorldPointerRaycaster : Component, IRaycaster
{
    /// <summary>
    /// Taken off the length of the blocking ray, so that a box right at the hit point doesn't hide
    /// it: for a point 5 away, boxes count up to 4.9999.
    /// </summary>
    const float Touching = 0.0001f;

    /// <summary>Which worlds' things keep pointers off what lies behind them.</summary>
    [Flags]
    public enum BlockingObjects
    {
        None,
        TwoD = 1,
        ThreeD = 2,
        All = TwoD | ThreeD,
    }

    /// <summary>Each <see cref="BoxCollider"/> of these hides what lies behind it.</summary>
    public BlockingObjects Blocking { get; set; }

    /// <summary>The layers whose boxes count.</summary>
    public int BlockingMask { get; set; } = -1;

    public int SortPriority { get; set; }
    public int RenderPriority { get; set; }

    public Camera? EventCamera => Node.GetComponent<Camera>();

    public void Raycast(PointerEventData pointer, List<RaycastResult> results)
    {
        if (EventCamera is not { } camera || !camera.PixelRect.Contains(pointer.Position)) return;
        var origin = camera.ScreenRay(pointer.Position).Origin;
        for (var i = 0; i < WorldPointerTargets.Active.Count; i++)
        {
            var target = WorldPointerTargets.Active[i];
            // The order matters: local exists only once TryGetLocalPoint succeeds, and IsHitAt may
            // rely on a point inside the rectangle.
            if (!target.RaycastTarget || !target.IsVisible || !target.Rect.TryGetLocalPoint(pointer.Position, camera, out var local)
                || !target.Rect.Rect.Contains(local) || !target.IsHitAt(local)) continue;
            // The hit lies in the rectangle's own plane, where z is 0.
            var point = target.Rect.Node.TransformPoint(new Vector3(local, 0));
            if (IsOccluded(origin, point)) continue;
            results.Add(new RaycastResult
            {
                Node = target.HitObject,
                Raycaster = this,
                SortingLayer = target.SortingLayerID,
                SortingOrder = target.SortingOrder,
                Distance = Vector3.Distance(origin, point),
                Index = results.Count,
                ScreenPosition = pointer.Position,
                WorldPosition = point,
                WorldNormal = Vector3.Transform(Vector3.UnitZ, target.Rect.Node.Rotation),
            });
        }
    }

    bool IsOccluded(Vector3 origin, Vector3 point)
    {
        var distance = Vector3.Distance(origin, point);
        // This also guards the division below: a point at the origin has no direction, and 0 / 0
        // would make the ray NaN.
        if (Blocking == BlockingObjects.None || distance <= 1e-6f) return false;
        var ray = new Ray(origin, (point - origin) / distance);
        return Blocking.HasFlag(BlockingObjects.ThreeD) && BoxCollider.IsInWay(ray, distance - Touching, BlockingMask, flat: false)
            || Blocking.HasFlag(BlockingObjects.TwoD) && BoxCollider.IsInWay(ray, distance - Touching, BlockingMask, flat: true);
    }

    protected override void OnEnabled() => EventSystem.AddRaycaster(this);
    protected override void OnDisabled() => EventSystem.RemoveRaycaster(this);
}
