using R3;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Fireworks;

/// <summary>A mark for each level that the booster takes.</summary>
public sealed class FireworksMarksWidget : UiComponent
{
    const float Interval = 0.2f;

    IEnumerable<Shape> Marks => Node.Children.Where(mark => mark.ActiveSelf).Select(mark => mark.GetComponent<Shape>()!);

    /// <summary>Those that were won since the last look light up one after the other.</summary>
    /// <returns>Ends when all are lit.</returns>
    public Sequence Show(int last, int current, int max)
    {
        Tweens.Kill(this);
        Node.SetChildrenCount(max, static () => Kit.Box(UiRect.Box(10, 30), Kit.Track, Corners.Round));
        var sequence = new Sequence(this).AppendPause(2 * Interval);
        foreach (var (index, mark) in Marks.Index())
        {
            mark.Color = index < Math.Min(last, current) ? Kit.Gold : Kit.Track;
            if (index >= last && index < current) sequence.Append(mark.ColorTo(Kit.Gold, Interval)).Join(mark.Node.PunchScale(new(0.15f), Interval, vibrato: 1));
        }
        return sequence;
    }

    /// <summary>They go out from the last to the first, again and again: this is about to be lost.</summary>
    public void ShowWarning(int current, int max)
    {
        Show(current, current, max);
        var lit = Marks.Take(current).Reverse().ToList();
        if (lit is []) return;

        var sequence = new Sequence(this).AppendPause(0.6f);
        foreach (var mark in lit) sequence.Append(mark.ColorTo(Kit.Coral, Interval / 2)).Append(mark.ColorTo(Kit.Track, Interval / 2));
        sequence.AppendPause(0.6f).SetLoops(-1);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
