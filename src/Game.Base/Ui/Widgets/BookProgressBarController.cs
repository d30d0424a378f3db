/*
 * Draws a progress bar with a round, numbered mark for each score threshold and turns scores into
 * shares of the bar. Init builds the marks and their list, which GetProgress reads to interpolate
 * and SetProgress reads to colour them. PlayProgressAnimation slides the bar first and then calls
 * SetProgress, so the marks and CurrentProgress change only once the bar has arrived.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>How far a chapter has come, with a mark for each score that opens something.</summary>
public sealed class BookProgressBarController : UiComponent
{
    [Wired] internal UiRect m_markRoot = null!;
    [Wired] internal Slider m_progressBar = null!;
    internal float m_progressFillDuration = 0.25f;
    internal Color m_completeColor = Kit.Gold, m_openColor = Kit.CardColor;

    readonly List<(PositionMarkData Mark, Shape Disc, Glyphora Label)> m_barMarkers = [];

    public float CurrentProgress { get; private set; }

    /// <summary>Gives the bar a colour, and the marks that are reached.</summary>
    public void AutoSet(Color color)
    {
        // Marks already drawn take this colour at the next SetProgress; only the fill changes at
        // once.
        m_completeColor = color;
        if (m_progressBar.Fill?.Node.GetComponent<Graphic>() is { } fill) fill.Color = color;
    }

    /// <summary>The marks by their scores, the lowest first.</summary>
    public void Init(IReadOnlyList<PositionMarkData> marks)
    {
        foreach (var marker in m_barMarkers) marker.Disc.Node.Destroy();
        m_barMarkers.Clear();
        foreach (var mark in marks)
        {
            var disc = new Shape { Color = m_openColor, Corners = Corners.Round, BorderWidth = 4, BorderColor = Kit.Line };
            // The place comes from the root's width at this moment, so the root needs its size
            // before Init: a position of 0.5 on a width of 600 gives 300.
            m_markRoot.Node.Add(new Node("Mark", rect: UiRect.Box(64, 64, Math.Clamp(mark.Position, 0, 1) * m_markRoot.Width, 0, Anchor.Left, Anchor.Center))
            {
                disc, Kit.Text(mark.Value.ToString(), 30, out var label, FontWeight.Bold, Kit.SoftInk),
            });
            m_barMarkers.Add((mark, disc, label));
        }
    }

    /// <summary>The share of the bar for a score: evenly from mark to mark.</summary>
    public float GetProgress(int score)
    {
        // The way to the first mark starts from score 0 at position 0. With marks of 100 at 0.4
        // and 200 at 1, a score of 150 gives 0.4 + 0.5 * 0.6 = 0.7.
        var (lastValue, lastPosition) = (0, 0f);
        foreach (var (mark, _, _) in m_barMarkers)
        {
            // The second test keeps the divisor above zero.
            if (mark.Value > score && mark.Value > lastValue)
                return lastPosition + Math.Clamp((score - lastValue) / (float)(mark.Value - lastValue), 0, 1) * (mark.Position - lastPosition);
            (lastValue, lastPosition) = (mark.Value, mark.Position);
        }
        // From the last mark's score on the bar is full; without marks it is empty.
        return m_barMarkers.Count > 0 ? 1 : 0;
    }

    public void SetProgress(int score)
    {
        CurrentProgress = m_progressBar.Value = GetProgress(score);
        foreach (var (mark, disc, label) in m_barMarkers)
            (disc.Color, label.Color) = score >= mark.Value ? (m_completeColor, Kit.Ink) : (m_openColor, Kit.SoftInk);
    }

    public Sequence PlayProgressAnimation(int newScore)
    {
        Tweens.Kill(this);
        return new Sequence(this)
            .Append(m_progressBar.ValueTo(GetProgress(newScore), m_progressFillDuration).SetEase(TweenEase.Linear))
            .Append(() => SetProgress(newScore));
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
