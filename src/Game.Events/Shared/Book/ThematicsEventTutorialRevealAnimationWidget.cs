/*
 * Plays a picture's completion in a loop on a tutorial card. ShowWidget resets the pieces, waits,
 * plays their progress to the last mark, makes the picture swell briefly and, after another pause,
 * calls itself. The loop has no end of its own: HideWidget or destruction must kill the tweens
 * that belong to this widget.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Events.Shared;

/// <summary>Shows again and again how the last piece of a picture opens.</summary>
public sealed class ThematicsEventTutorialRevealAnimationWidget : ThematicsEventInfoPageWidget
{
    /// <summary>
    /// Gives the positions 0.25, 0.5, 0.75 and 1 with the values 1 to 4.
    /// </summary>
    static readonly PositionMarkData[] s_marks = [.. Enumerable.Range(1, 4).Select(level => new PositionMarkData { Position = level / 4f, Value = level })];

    [Wired] internal BookPuzzleImageController m_pieces = null!;
    [Wired] internal Node m_pictureRoot = null!;
    internal float m_startDelay = 1, m_animationDelay = 1;

    public override void ShowWidget()
    {
        // Kills a sequence that still runs, so that two never move the same picture.
        HideWidget();
        new Sequence(this).AppendPause(m_startDelay)
            .Append(m_pieces.PlayProgressAnimation(s_marks.Length))
            .Append(m_pictureRoot.ScaleTo(1.08f, 0.15f))
            .Append(m_pictureRoot.ScaleTo(1, 0.15f))
            .AppendPause(m_animationDelay)
            .OnComplete(ShowWidget);
    }

    public override void HideWidget()
    {
        Tweens.Kill(this);
        m_pieces.SetProgress(s_marks.Length - 2);
        // The kill may have caught the picture in mid-swell.
        m_pictureRoot.LocalScale = Vector3.One;
    }

    protected override void OnAwake() => m_pieces.Init(s_marks);
    protected override void OnDestroyed() => Tweens.Kill(this);
}
