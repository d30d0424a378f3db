/*
 * Slides a short message in, holds it, fades it out and tells the opener once that it is over.
 * ShowPanel runs the timed sequence, which ends in Leave and then End. A tap, a level exit or a
 * call to Finish cuts it short through HideImmediate. Each way leads to HidePanel, and Tell makes
 * sure that the callback runs only once.
 */
using System.Numerics;
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Play;

public sealed class AnnouncerPopupPanelData(BaseLevelData levelData, string message, Action? onEndCallback) : UIPanelData
{
    public BaseLevelData LevelData => levelData;
    public string Message => message;
    public Action? OnEndCallback => onEndCallback;
}

/// <summary>A note that slides in over the keys, and goes by itself, by a tap on it, or as soon as the player types or leaves.</summary>
public sealed class AnnouncerPopupPanel : UiPanelAnimated<AnnouncerPopupPanelData>, IFlourish
{
    /// <summary>
    /// Its active state also says whether the note may still be dismissed: ShowPanel turns it on
    /// and Leave turns it off.
    /// </summary>
    [Wired] internal Button m_hideButton = null!;
    [Wired] internal Glyphora m_messageText = null!, m_difficultyTitleText = null!;
    [Wired] internal UiRect m_moveTransform = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    internal Vector2 m_startPosition = new(35, 530), m_endPosition = new(35, 568);
    internal string m_hardLevelTextKey = "announcer.hard", m_veryHardLevelTextKey = "announcer.very_hard";

    /// <summary>
    /// In seconds. Left alone, the note starts to go after 0.2 + 0.25 + 1 = 1.45 and is gone at
    /// 1.6.
    /// </summary>
    internal float m_startDelay = 0.2f, m_showDuration = 0.25f, m_showDelay = 1, m_hideDuration = 0.15f;
    internal TweenEase m_showEase = TweenEase.Linear, m_hideEase = TweenEase.Linear;

    readonly CompositeDisposable m_subscriptions = [];
    Action? m_onEnd;

    public override void Initialize(UIPanelData? panelData)
    {
        base.Initialize(panelData);
        if (Data is not { } data) return;
        m_onEnd = data.OnEndCallback;
        m_messageText.SetText(data.Message);
        var title = data.LevelData.GetCurrentLevelVariant()?.ToldDifficulty switch
        {
            ELevelDifficulty.Hard => m_hardLevelTextKey,
            ELevelDifficulty.VeryHard => m_veryHardLevelTextKey,
            _ => null,
        };
        // Other difficulties, or a level without a variant, hide the title.
        m_difficultyTitleText.Node.ActiveSelf = title is not null;
        if (title is not null) m_difficultyTitleText.SetText(Terms.Translate(title));
    }

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        Reset();
        // Shown at once, the note already stands at its end position. The sequence below still
        // runs, as the timer that takes it away.
        if (showInstant) (m_canvasGroup.Alpha, m_moveTransform.AnchoredPosition) = (1, m_endPosition);
        m_hideButton.Node.ActiveSelf = true;
        SignalBus.Listen<LevelExitSignal>(m_subscriptions, Finish);
        new Sequence(this).AppendPause(m_startDelay)
            .Append(m_moveTransform.MoveTo(m_endPosition, m_showDuration).SetEase(m_showEase))
            .Join(m_canvasGroup.FadeTo(1, m_showDuration).SetEase(m_showEase))
            .AppendPause(m_showDelay)
            .Append(() => Leave(End));
    }

    public override void HidePanel(bool hideInstant)
    {
        // Ends the listening for LevelExitSignal, which ShowPanel starts anew at each showing.
        m_subscriptions.Clear();
        Reset();
        // Whoever takes it away: the level's next presentation waits for its end.
        Tell();
        base.HidePanel(hideInstant);
    }

    public void Finish()
    {
        // Does nothing once the note is leaving, so the fade isn't started over.
        if (m_hideButton.Node.ActiveSelf) HideImmediate();
    }

    protected override void OnAwake() => m_hideButton.Clicked += HideImmediate;

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>The next presentation may begin while this one still fades.</summary>
    void HideImmediate()
    {
        // Leave gets InvokeHide and not End, because Tell follows right here and not after the
        // fade.
        Leave(InvokeHide);
        Tell();
    }

    void Leave(Action onGone)
    {
        // Stops the show sequence first, or its moves would pull against the way out and its last
        // step would call Leave again.
        Tweens.Kill(this);
        m_hideButton.Node.ActiveSelf = false;
        new Sequence(this)
            .Append(m_moveTransform.MoveTo(m_startPosition, m_hideDuration).SetEase(m_hideEase))
            .Join(m_canvasGroup.FadeTo(0, m_hideDuration).SetEase(m_hideEase))
            .OnComplete(onGone);
    }

    void End()
    {
        Tell();
        InvokeHide();
    }

    void Tell()
    {
        var onEnd = m_onEnd;
        // Cleared before the call, so a second Tell, such as the one in HidePanel after End, finds
        // nothing to invoke.
        m_onEnd = null;
        onEnd?.Invoke();
    }

    void InvokeHide() => InvokeHidePanel();

    void Reset()
    {
        // Running tweens must stop first, or they would overwrite the values set here.
        Tweens.Kill(this);
        m_canvasGroup.Alpha = 0;
        m_moveTransform.AnchoredPosition = m_startPosition;
    }
}
