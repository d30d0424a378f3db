/*
 * Turns a list of points into a line with numbered dots and draws it as far as the progress of an
 * event, from 0 to 1. InitializePicture must come first, and once, as it adds the points;
 * Initialize then sets the state without motion. From there GetTweenPictureAnimation carries the
 * line on from where it stands, and the completion methods swap the line for the illustration. The
 * line's EndRatio is the one record of how far it has come.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Stars;

/// <summary>The points of a picture that is drawn in one line, from the upper left corner of a square of 800.</summary>
public sealed class LinePicture
{
    /// <summary>
    /// The side of the square in which the points are given, not the size on the screen.
    /// </summary>
    public const float Size = 800;

    public Vector2[] Points { get; set; } = [];
}

/// <summary>A line runs from number to number as an event goes on. When it has reached the last, the picture appears.</summary>
public sealed class EventPictureWidget : UiComponent
{
    [Wired] internal EventIllustrationLoaderWidget m_illustration = null!;
    [Wired] internal UILine m_uiLine = null!;
    [Wired] internal CanvasGroup m_unCompletedRoot = null!, m_completedRoot = null!;
    [Wired] internal Glyphora m_nameText = null!;
    internal float m_completedFadeDuration = 0.25f, m_completedPointFadeDuration = 1, m_completedPointScale = 2;
    internal float m_completedPictureScaleSize = 0.06f, m_completedPictureScaleDuration = 0.5f;
    /// <summary>
    /// The fading part of each number, in the order of the line.
    /// </summary>
    readonly List<CanvasGroup> m_points = [];

    public void InitializePicture(CollectionPictureItemConfig picture, LinePicture line)
    {
        m_illustration.LoadIllustration(picture.EventName, picture.IllustrationEventName);
        m_nameText.SetText(Terms.Translate(picture.IllustrationTitle));
        // Moves the origin to the middle and turns y upwards. At a height of 780, (0, 0) becomes
        // (-390, 390), (400, 400) becomes (0, 0) and (800, 800) becomes (390, -390).
        m_uiLine.Points = [.. line.Points.Select(point => new Vector2(point.X / LinePicture.Size - 0.5f, 0.5f - point.Y / LinePicture.Size) * Rect.Height)];
        // A line that ends where it began has one number there.
        foreach (var (i, point) in m_uiLine.Points.Distinct().Index())
        {
            // IsPassed uses this index for the line as well. That fits as long as a repeated point
            // comes last; one repeated earlier would shift all numbers after it.
            m_points.Add(new());
            // This small dot is not in m_points, so it stays when its number fades.
            m_unCompletedRoot.Node.Add(Kit.Box(UiRect.Box(14, 14, point.X, point.Y), Kit.CardColor, Corners.Round));
            m_unCompletedRoot.Node.Add(new Node("Point", rect: UiRect.Box(52, 52, point.X, point.Y))
            {
                m_points[i],
                new Shape { Color = Kit.CardColor, Corners = Corners.Round, RaycastTarget = false },
                Kit.Text($"{i + 1}", 28, FontWeight.Bold),
            });
        }
    }

    public void Initialize(float progress)
    {
        m_uiLine.EndRatio = progress;
        foreach (var (i, point) in m_points.Index()) point.Alpha = IsPassed(i, progress) ? 0 : 1;
    }

    /// <summary>The further the line goes, the longer it takes.</summary>
    public Tween GetTweenPictureAnimation(float progress) =>
        Tween.FromTo(m_uiLine.EndRatio, progress, Math.Clamp((progress - m_uiLine.EndRatio) * 10, 1, 3.5f), DrawTo);

    public Tween PlayCompletedPictureAnimation() => new Sequence()
        .Append(m_unCompletedRoot.FadeTo(0, m_completedFadeDuration))
        .Join(m_completedRoot.FadeTo(1, m_completedFadeDuration))
        .Append(Node.PunchScale(new(m_completedPictureScaleSize), m_completedPictureScaleDuration, 1, 1));

    /// <summary>
    /// The end of the completion animation, at once. The line need not be touched, as its layer is
    /// unseen.
    /// </summary>
    public void SetCompletedState() => (m_unCompletedRoot.Alpha, m_completedRoot.Alpha) = (0, 1);

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>
    /// Without the first test, a point at ratio 0 would count as passed before the line has begun.
    /// </summary>
    bool IsPassed(int point, float progress) => progress > 0 && m_uiLine.RatioOf(point) <= progress;

    void DrawTo(float progress)
    {
        foreach (var (i, point) in m_points.Index())
        {
            // Picks only the points crossed in this step, so each number starts to fade once. A
            // step from 0.2 to 0.3 takes those above 0.2 and up to 0.3.
            if (IsPassed(i, m_uiLine.EndRatio) || !IsPassed(i, progress)) continue;
            new Sequence(this)
                .Append(point.Node.ScaleTo(m_completedPointScale, m_completedPointFadeDuration))
                .Join(point.FadeTo(0, m_completedPointFadeDuration));
        }
        // Set last, since the loop compares with the old value.
        m_uiLine.EndRatio = progress;
    }
}
