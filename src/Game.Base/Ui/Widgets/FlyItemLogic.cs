using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>An amount on its way, shown by things from a pool. The places are those of the world.</summary>
public readonly record struct FlyItemData(double ItemsCount, Vector3 TargetPosition, Vector3 StartPosition, TransformPool Pool);

/// <summary>
/// Lets things burst out of where they were earned and fly, one after another, to the counter that gets them. The settings of each kind of
/// reward are of this class.
/// </summary>
public class FlyItemLogic
{
    /// <summary>Seconds before anything moves.</summary>
    const float FirstPause = 0.03f;

    public float FlyTime { get; set; } = 1.1f;
    public TweenEase AnimType { get; set; } = TweenEase.OutSine;

    /// <summary>However large the amount, no more things than this show it.</summary>
    public int MaxItemsCount { get; set; } = 10;
    /// <summary>How far the burst reaches, and how long it takes.</summary>
    public Vector2 ExplosionRadius { get; set; } = new(200);
    public float WaitTime { get; set; } = 0.4f;
    /// <summary>A single thing bursts out, too, instead of flying straight away.</summary>
    public bool BurstsAlways { get; set; }
    /// <summary>Seconds from one thing's departure to the next.</summary>
    public float MinFlyInterval { get; set; } = 0.05f;
    public float MaxFlyInterval { get; set; } = 0.08f;

    /// <summary>Sizes of the things at the start and on arrival; without them they stay as they are.</summary>
    public Vector2? StartSize { get; set; }
    public Vector2? FinalSize { get; set; }

    // How the way is bent: see CurveUtils.CreateCurve. Without a deviation it is straight.
    public int PointsCount { get; set; } = 20;
    public Vector2 CurveDeviationFactor { get; set; }
    public float ControlPointPosition { get; set; } = 0.5f;

    /// <param name="onStepCompleted">Gets each thing's part of the amount as it lands.</param>
    /// <param name="onCompleted">Called when the last one has landed.</param>
    /// <param name="onItemSpawned">Sees each thing before it is shown.</param>
    public void StartFlyItem(FlyItemData data, Action<double>? onStepCompleted = null, Action? onCompleted = null, Action<Node>? onItemSpawned = null)
    {
        var count = (int)Math.Clamp(data.ItemsCount, 1, MaxItemsCount);
        var share = Math.Round(data.ItemsCount / count, 2, MidpointRounding.AwayFromZero);
        var departure = 0f;
        var all = new Sequence(this);
        for (var i = 0; i < count; i++)
        {
            var item = data.Pool.Rent();
            onItemSpawned?.Invoke(item);
            item.Position = data.StartPosition;
            if (StartSize is { } size && item.Rect is not null) item.Rect.SizeDelta = size;
            departure += RandomSource.Shared.Range(MinFlyInterval, MaxFlyInterval);
            var value = i < count - 1 ? share : data.ItemsCount - share * (count - 1);
            all.Insert(0, Fly(item, data, departure, bursts: BurstsAlways || count > 1)
                .Append(() => onStepCompleted?.Invoke(value))
                .OnKill(() => data.Pool.Return(item)));
        }
        all.OnComplete(() => onCompleted?.Invoke());
    }

    /// <summary>For counters of whole things: as the parts of one amount land, they are told whole numbers that make up all of it, too.</summary>
    public static Action<double> InWholes(Action<int> onLanded)
    {
        var (landed, told) = (0.0, 0);
        return part =>
        {
            landed += part;
            var news = (int)Math.Round(landed) - told;
            told += news;
            onLanded(news);
        };
    }

    /// <summary>Takes back all that is on its way; nobody is called.</summary>
    public void Stop() => Tweens.Kill(this);

    Sequence Fly(Node item, FlyItemData data, float departure, bool bursts)
    {
        var flight = new Sequence().AppendPause(FirstPause);
        if (bursts)
        {
            var burst = RandomSource.Shared.OnUnitSphere() * new Vector3(ExplosionRadius, 0);
            flight.Append(item.MoveTo(data.StartPosition + burst, WaitTime).SetEase(TweenEase.OutCirc)).AppendPause(departure);
        }
        flight.Append((CurveDeviationFactor == default ? item.MoveTo(data.TargetPosition, FlyTime) : item.MoveAlong(Curve()[1..], FlyTime, PathType.CatmullRom)).SetEase(AnimType));
        if (FinalSize is { } size && item.Rect is { } rect) flight.Join(rect.SizeTo(size, FlyTime).SetEase(AnimType));
        return flight;

        Vector3[] Curve() => CurveUtils.CreateCurve(data.StartPosition, data.TargetPosition, PointsCount, ControlPointPosition, CurveDeviationFactor);
    }
}
