/*
 * Turns a pointer position into hits on the graphics of one canvas. Raycast first rules out the
 * canvas as a whole, then goes through the drawing order from the last entry to the first, so that
 * what was drawn on top is added first. IsHit asks the groups and filters above each candidate.
 * The component is registered with the EventSystem while it is enabled.
 */
using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.UI;

/// <summary>Lets pointers hit what its canvas draws: graphics that want it, where no mask, group or filter above lets them through.</summary>
public sealed class CanvasRaycaster : UiComponent, IRaycaster
{
    public void Raycast(PointerEventData pointer, List<RaycastResult> results)
    {
        if (Rect.Canvas is not { } canvas || !canvas.PixelRect.Contains(pointer.Position)) return;
        var drawn = Rect.DrawingCanvas!;
        // A canvas that is a part of another is covered by the other's raycaster, too.
        if (drawn != canvas && drawn.GetComponent<CanvasRaycaster>() is { IsActiveAndEnabled: true }) return;

        var camera = canvas.EventCamera;
        // Below, a null camera means that UiScreen converts the point, so a world canvas without a
        // camera must leave here.
        if (camera is null && canvas.RootCanvas.Mode == CanvasMode.World || !canvas.IsShown) return;
        var order = drawn.Drawing.Order;
        var world = UiScreen.ToWorld(pointer.Position);
        for (var i = order.Count - 1; i >= 0; i--)
        {
            var (renderer, isPop) = order[i];
            if (isPop || renderer is not { Cull: false, Graphic: { RaycastTarget: true } graphic }) continue;
            var isOver = camera is null ? graphic.Rect.TryProject(world, out var local) : graphic.Rect.TryGetLocalPoint(pointer.Position, camera, out local);
            if (!isOver || !graphic.RaycastPadding.Shrink(graphic.Rect.Rect).Contains(local) || !IsHit(graphic, pointer.Position)) continue;
            // The order belongs to the canvas that draws, so one that is a part of it keeps only
            // the graphics whose nearest canvas it is.
            if (drawn != canvas && Canvas.Above(graphic.Node) != canvas) continue;
            var point = graphic.Node.TransformPoint(new Vector3(local, 0));
            // Place 2 and renderer depth 5 give 131072 + 5 = 131077, which is above all of place 1
            // as long as renderer depths stay below 65536. Index is what the list held before this
            // result.
            results.Add(new RaycastResult
            {
                Node = graphic.Node,
                Raycaster = this,
                SortingLayer = drawn.SortingLayer,
                SortingOrder = drawn.SortingOrder,
                // Each canvas counts its own renderers: between canvases of one order, the later drawn lies above.
                Depth = (drawn.Place << 16) + renderer.Depth,
                Index = results.Count,
                ScreenPosition = pointer.Position,
                Distance = camera is null ? 0 : Vector3.Distance(camera.Node.Position, point),
                WorldPosition = point,
                WorldNormal = Vector3.Transform(-Vector3.UnitZ, graphic.Node.Rotation),
                DisplayIndex = canvas.RootCanvas.TargetDisplay,
            });
        }
    }

    protected override void OnEnabled() => EventSystem.AddRaycaster(this);
    protected override void OnDisabled() => EventSystem.RemoveRaycaster(this);

    static bool IsHit(Graphic graphic, Vector2 screen)
    {
        if (!graphic.IsActiveAndEnabled || !CanvasGroup.AllowsRaycasts(graphic.Node) || !graphic.IsHit(screen)) return false;
        for (Node? node = graphic.Node; node?.Rect is { } rect; node = node.Parent)
        {
            for (var i = 0; i < node.Components.Count; i++)
                if (node.Components[i] is IRaycastFilter filter && node.Components[i].IsActiveAndEnabled && !filter.IsHit(screen)) return false;
            // Filters on the drawing canvas's own node are still asked, those above it aren't; the
            // groups were checked without this limit.
            if (rect.Canvas is { IsDrawing: true }) break;
        }
        return true;
    }
}
