/*
 * Plays a short title over the screen for a level with stages or for the stage that comes. Build
 * makes the nodes and fills the fields that the animation moves, so it has to come before
 * PlayShowWidget. That method joins three strands, the band's scale, the band's moves and the
 * title's moves, into one sequence owned by the widget. Skip and OnDestroyed find the sequence
 * through that owner. The two subclasses choose the vibration, and the one for stages also sets
 * the text.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Levels;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Play;

/// <summary>A band that opens across the screen, and a title that glides through it.</summary>
public abstract class ComplexLevelPreviewItemWidget : UiComponent
{
    const float Offscreen = 1100;

    [Wired] internal UiRect m_background = null!, m_title = null!;
    [Wired] internal Glyphora m_titleText = null!;
    internal float m_startDelay = 0.15f;
    internal TweenScaleParameters m_showScaleParameters = new TweenScaleParameters { DefaultScale = new(1, 0, 1), Scale = Vector3.One }.Lasting(0.2f, TweenEase.OutQuad);
    /// <summary>
    /// The delay is the time the band stays open. Opening, waiting and closing take 0.2 + 0.95 +
    /// 0.15 = 1.3 seconds, as long as the three background moves together, so a change to one needs
    /// the same change to the other.
    /// </summary>
    internal TweenScaleParameters m_hideScaleParameters = new TweenScaleParameters { Scale = new(1, 0, 1) }.Lasting(0.15f, TweenEase.InQuad, delay: 0.95f);

    /// <summary>Each list one after another.</summary>
    internal TweenAnchorMoveParameters[] m_backgroundMoveParameters = [TweenSets.MoveY(-30, 8, 0.2f), TweenSets.MoveY(8, 0, 0.15f),
        TweenSets.MoveY(0, 30, 0.15f).Lasting(0.15f, delay: 0.8f)];
    /// <summary>
    /// Each glide starts where the one before it ended. Together they last 1.19 seconds, so the
    /// title is gone before the band has closed.
    /// </summary>
    internal TweenAnchorMoveParameters[] m_titleMoveParameters =
        [Glide(Offscreen, 24, 0.3f, TweenEase.OutCubic), Glide(24, -24, 0.65f, TweenEase.Linear), Glide(-24, 0, 0.06f, TweenEase.OutQuad),
            Glide(0, -Offscreen, 0.18f, TweenEase.InQuad)];

    [Inject] readonly VibrationController m_vibrationController = null!;

    public bool IsAnimationPlaying => Tweens.IsPlaying(this);

    protected abstract VibrationTrigger Vibration { get; }

    /// <summary>Ends when the band has closed, or was skipped.</summary>
    public virtual async Task ShowWidget(BaseLevelData levelData) => await PlayShowWidget(levelData);

    public virtual Tween PlayShowWidget(BaseLevelData levelData)
    {
        // A sequence still running from an earlier call has to go first, or its last step would
        // hide the node in the middle of the new one. The text is then set while the node is still
        // hidden.
        Skip();
        PrepareForAnimation(levelData);
        Node.ActiveSelf = true;
        var scale = new Sequence()
            .Append(m_background.Node.DOScale(m_showScaleParameters, reset: true))
            .Append(() => m_vibrationController.PlayVibration(Vibration))
            .Append(m_background.Node.DOScale(m_hideScaleParameters));
        // Having the widget as owner is what lets IsAnimationPlaying, Skip and OnDestroyed reach
        // this sequence. The joined moves start together with the scale, after the pause.
        return new Sequence(this).AppendPause(m_startDelay)
            .Append(scale).Join(Moves(m_background, m_backgroundMoveParameters)).Join(Moves(m_title, m_titleMoveParameters))
            .Append(() => Node.ActiveSelf = false);
    }

    /// <summary>
    /// Hides the node itself, since the killed sequence is not left to reach its own hiding step.
    /// </summary>
    public virtual void Skip()
    {
        Node.ActiveSelf = false;
        Tweens.Kill(this);
    }

    protected virtual void PrepareForAnimation(BaseLevelData levelData) { }

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>
    /// Only the first move resets the rectangle to its start, so a replay does not begin where the
    /// last one ended.
    /// </summary>
    static Sequence Moves(UiRect rect, TweenAnchorMoveParameters[] moves) =>
        moves.Aggregate(new Sequence(), (sequence, move) => sequence.Append(rect.DOAnchorPos(move, reset: move == moves[0])));

    static TweenAnchorMoveParameters Glide(float from, float to, float duration, TweenEase ease) => TweenSets.Move(new(from, 0), new(to, 0), duration, ease);

    internal Node Build(string title)
    {
        var band = Kit.Box(m_background = UiRect.Fill(), Kit.Teal, Corners.Round).Colored("accent_color");
        band.GetComponent<PellorPaletteBinder>()!.m_initializeAtStart = true;
        return new("Title", active: false, rect: UiRect.Box(960, 200, 0, 300))
        {
            this,
            band,
            new Node("Window", rect: UiRect.Fill())
            {
                new RectMask { Softness = new(90, 0) }, Kit.Text(title, 84, out m_titleText, FontWeight.ExtraBold, Color.White, m_title = UiRect.Box(820, 140)).OneLine(),
            },
        };
    }
}

/// <summary>Tells that a level has stages.</summary>
public sealed class ComplexStartLevelPreviewAnimation : ComplexLevelPreviewItemWidget
{
    protected override VibrationTrigger Vibration => VibrationTrigger.ResolveWordEnd;
}

/// <summary>Tells which stage comes.</summary>
public sealed class ComplexStartSubLevelPreviewAnimation : ComplexLevelPreviewItemWidget
{
    internal string m_titleLocalizationKey = "play.stage";

    protected override VibrationTrigger Vibration => VibrationTrigger.ManualCellSwitch;

    /// <summary>
    /// The index counts from 0 and the title from 1: index 2 reads as stage 3, and a missing
    /// variant as stage 1.
    /// </summary>
    protected override void PrepareForAnimation(BaseLevelData levelData) =>
        m_titleText.SetText(Terms.Translate(m_titleLocalizationKey, (levelData.GetCurrentLevelVariant()?.CurrentSubLevelIndex ?? 0) + 1));
}
