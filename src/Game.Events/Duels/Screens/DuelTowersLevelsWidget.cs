/*
 * Draws one floor of a tower as a window with a number or a check mark, and moves it between its
 * states. UpdateState sets a state at once, while the Play methods that return a sequence leave it
 * to the caller to run or chain it. Both ways take their colours from GetVisualData. A selected
 * floor pulses until Begin or the end of the widget stops it.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Duels;

/// <summary>The window of one floor in a tower.</summary>
public sealed class DuelTowersLevelsWidget : UiComponent
{
    public enum EDuelTowersLevelState
    {
        Locked = 0,
        Completed = 1,
        Selected = 2,
        Unselected = 3,
    }

    const float ChangeTime = 0.2f, SelectedScale = 1.1f;

    [Wired] internal Glyphora m_levelNumberText = null!;
    [Wired] internal Shape m_backgroundImage = null!;
    [Wired] internal Node m_doneIcon = null!, m_scaleRoot = null!;

    public EDuelTowersLevelState State { get; private set; }

    public Node Build(int levelNumber)
    {
        m_doneIcon = Kit.Icon("check", UiRect.Box(56, 56, 0, -4), Color.White);
        // Only this inner node is scaled, so the floor itself keeps its 96 x 120 while the window
        // swells.
        m_scaleRoot = new("Window", rect: UiRect.Fill())
        {
            (m_backgroundImage = new Shape { Corners = new(48, 48, 14, 14), RaycastTarget = false }),
            Kit.Text($"{levelNumber}", 50, out m_levelNumberText, FontWeight.ExtraBold, rect: UiRect.Fill(top: 10)),
            m_doneIcon,
        };
        return new("Floor", rect: UiRect.Box(96, 120)) { this, m_scaleRoot };
    }

    public void UpdateState(EDuelTowersLevelState state)
    {
        ShowLook(state);
        m_scaleRoot.LocalScale = new(state == EDuelTowersLevelState.Selected ? SelectedScale : 1);
    }

    /// <summary>
    /// Grows to 1.35 while turning teal, swaps the number for the check at its largest, then
    /// shrinks to 1: 0.4 seconds in all. State becomes Completed at the swap, not when the method
    /// is called.
    /// </summary>
    public Sequence PlayCompleteLevelAnimation() => Begin()
        .Append(m_scaleRoot.ScaleTo(1.35f, ChangeTime).SetEase(TweenEase.OutQuad)).Join(m_backgroundImage.ColorTo(Kit.Teal, ChangeTime))
        .Append(() => ShowLook(EDuelTowersLevelState.Completed))
        .Append(m_scaleRoot.ScaleTo(1, ChangeTime).SetEase(TweenEase.InQuad));

    /// <summary>
    /// The pulse is started by a call at the end and not added as a tween, since it loops for ever
    /// and the sequence would never finish.
    /// </summary>
    public Sequence PlaySelectedLevelAnimation() => PlayChangeColorAnimation(EDuelTowersLevelState.Selected)
        .Join(m_scaleRoot.ScaleTo(SelectedScale, ChangeTime).SetEase(TweenEase.OutBack))
        .Append(PlaySelectedIdleAnimation);

    /// <summary>
    /// Swings between the scale it finds, 1.1 after a selection, and 1.17. The id is what lets
    /// Begin find and stop it.
    /// </summary>
    public void PlaySelectedIdleAnimation() =>
        m_scaleRoot.ScaleTo(SelectedScale + 0.07f, 0.8f).SetEase(TweenEase.InOutSine).SetLoops(-1, LoopKind.BackAndForth).SetId(this);

    /// <summary>
    /// The delay makes the wave: floors given 0, 0.1 and 0.2 swell one after the other. Each ends
    /// in teal at scale 1, the look of a completed floor, and State is left alone.
    /// </summary>
    public Sequence PlayCompletedBundleWaveAnimation(float startDelay) => Begin().AppendPause(startDelay)
        .Append(m_scaleRoot.ScaleTo(1.25f, ChangeTime)).Join(m_backgroundImage.ColorTo(Kit.Gold, ChangeTime))
        .Append(m_scaleRoot.ScaleTo(1, ChangeTime)).Join(m_backgroundImage.ColorTo(Kit.Teal, ChangeTime));

    public Sequence PlayChangeColorAnimation(EDuelTowersLevelState state)
    {
        // State changes here, at the call, before anything is played. Only the colours are
        // animated; number and check stay as they are.
        var (background, text) = GetVisualData(State = state);
        return Begin().Append(m_backgroundImage.ColorTo(background, ChangeTime)).Join(m_levelNumberText.ColorTo(text, ChangeTime));
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>
    /// Locked has no arm of its own and takes the last one.
    /// </summary>
    static (Color Background, Color Text) GetVisualData(EDuelTowersLevelState state) => state switch
    {
        EDuelTowersLevelState.Completed => (Kit.Teal, Color.White),
        EDuelTowersLevelState.Selected => (Kit.Gold, Kit.Ink),
        EDuelTowersLevelState.Unselected => (Kit.CardColor, Kit.SoftInk),
        _ => (Kit.Track, Kit.SoftInk),
    };

    void ShowLook(EDuelTowersLevelState state)
    {
        (m_backgroundImage.Color, m_levelNumberText.Color) = GetVisualData(State = state);
        m_doneIcon.ActiveSelf = state == EDuelTowersLevelState.Completed;
        m_levelNumberText.Node.ActiveSelf = !m_doneIcon.ActiveSelf;
    }

    /// <summary>Ends its pulse. What is returned is played by the tower.</summary>
    Sequence Begin()
    {
        // Happens when a sequence is made, not when it is played, so the pulse ends at once even
        // if a pause comes first.
        Tweens.Kill(this);
        return new();
    }
}
