using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Play;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Rewards;

/// <summary>The ways in which a booster reaches what it changes. Each makes its own node on a layer, and takes it away when it is done.</summary>
public static class BoosterFlights
{
    public const float LineInTime = 0.28f;
    const float LineOutTime = 0.22f, LineWidth = 14, HeadSize = 34, LineLength = 0.25f, BurstTime = 0.3f, ArcTime = 0.5f, ArcHeight = 160;

    /// <summary>Where a node is seen in the world, wherever its pivot is.</summary>
    public static Vector3 Middle(this Node node) => node.TransformPoint(new(node.Rect?.Rect.Center ?? default, 0));

    /// <summary>A round head with a short tail flies to its target: a line over the whole way would seem to cross the letters out.</summary>
    public static Sequence Line(Node layer, Vector3 start, Vector3 target, Color color)
    {
        var dot = Kit.Box(UiRect.Box(HeadSize, HeadSize, anchor: Anchor.Right, pivot: Anchor.Center), color, Corners.Round);
        var line = Kit.Box(UiRect.Box(0, LineWidth), color, Corners.Round, dot);
        layer.Add(line);
        var way = layer.InverseTransformPoint(target) - layer.InverseTransformPoint(start);
        line.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(way.Y, way.X));
        return new Sequence().SetTarget(line)
            .Append(Tween.FromTo(0f, 1f, LineInTime, head => Span(Math.Max(head - LineLength, 0), head)).SetEase(TweenEase.OutQuad))
            .Append(Tween.FromTo(1 - LineLength, 1f, LineOutTime, tail => Span(tail, 1)).SetEase(TweenEase.InQuad))
            .Append(line.Destroy);

        void Span(float tail, float head) =>
            (line.Position, line.Rect!.SizeDelta) = (Vector3.Lerp(start, target, (tail + head) / 2), new((head - tail) * way.Length(), LineWidth));
    }

    /// <summary>A picture is thrown in an arc. It finds a target that moves meanwhile.</summary>
    /// <param name="burst">How far it first bursts out of its start, in units of the layer.</param>
    public static Sequence Arc(Node layer, Vector3 start, Node target, Sprite? icon, Color color, Vector2 burst = default)
    {
        var picture = new Node("Thrown", rect: UiRect.Box(72, 72)) { new Image(icon) { Color = color, PreservesAspect = true, RaycastTarget = false } };
        layer.Add(picture);
        picture.Position = start;
        var flight = new Sequence().SetTarget(picture);
        if (burst != default)
        {
            start = layer.TransformPoint(layer.InverseTransformPoint(start) + new Vector3(burst, 0));
            flight.Append(picture.MoveTo(start, BurstTime).SetEase(TweenEase.OutCirc));
        }
        return flight
            .Append(Tween.FromTo(0f, 1f, ArcTime, share => picture.Position = CurveUtils.GetPointOnParabola(start, target.Middle(), ArcHeight, share)).SetEase(TweenEase.InOutSine))
            .Join(picture.LocalRotateTo(new(0, 0, -180), ArcTime))
            .Append(picture.Destroy);
    }

    /// <summary>Lines to all cells that have the number of the selected one. Each swells as it is reached.</summary>
    public static Sequence Highlight(Node layer, Vector3 start, BaseFieldController field)
    {
        var all = new Sequence().SetTarget(layer);
        // A number that is hidden isn't told by its likes.
        if (field.PrimarySelectedCell is not { Data.EncryptedSymbolData.Index: var cipher } selected || !selected.CanHighlight()) return all;
        foreach (var cell in field.GetCellControllers())
        {
            if (!cell.Data.IsEncrypted || cell.Data.EncryptedSymbolData?.Index != cipher || !cell.CanHighlight() || !cell.IsCellVisibleOnField()) continue;
            all.Insert(0, Line(layer, start, cell.Node.Middle(), cell == selected ? Kit.Teal : Kit.Blue));
            if (cell != selected) all.Insert(LineInTime, () => cell.EnableHighlightingByAnimation(instant: false));
            if (cell.GetSelector(cell == selected ? CellSelectionStatus.PrimarySelected : CellSelectionStatus.SecondarySelected) is { } frame)
                all.Insert(LineInTime, frame.Node.PunchScale(new(0.25f), 0.35f, vibrato: 2));
        }
        return all;
    }
}
