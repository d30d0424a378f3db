using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>Beside a camera: lets pointers hit what it sees of the <see cref="WorldPointerTargets"/>.</summary>
public sealed class WorldPointerRaycaster : Component, IRaycaster
{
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
            if (!target.RaycastTarget || !target.IsVisible || !target.Rect.TryGetLocalPoint(pointer.Position, camera, out var local)
                || !target.Rect.Rect.Contains(local) || !target.IsHitAt(local)) continue;
            var point = target.Rect.Node.TransformPoint(new Vector3(local, 0));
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

    protected override void OnEnabled() => EventSystem.AddRaycaster(this);
    protected override void OnDisabled() => EventSystem.RemoveRaycaster(this);
}
