using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Play;

/// <summary>Leads from a solved stage to the next one. Meanwhile it covers the screen, and a tap on it cuts the way short.</summary>
public sealed class SubLevelCompletedWidget : UiComponent
{
    [Wired] internal Button m_skipButton = null!;
    [Wired] internal CompleteSubLevelAnimationController m_animationController = null!;
    [Wired] internal ComplexStartSubLevelPreviewAnimation m_previewAnimation = null!;
    [Wired] internal Node m_arrival = null!;

    /// <summary>Seconds in which the solved stage can be read.</summary>
    internal float m_startDelay = 2;

    [Inject] readonly IAdsModule m_adsModule = null!;
    [Inject] readonly AnalyticsProvider m_analyticsProvider = null!;
    [Inject] readonly LevelModeProvider m_levelModeProvider = null!;

    BaseGameplayInitializer m_gameplayInitializer = null!;
    bool m_isSkipped;

    public void Bind(BaseGameplayInitializer gameplayInitializer) => m_gameplayInitializer = gameplayInitializer;

    /// <summary>Ends when the next stage can be played.</summary>
    /// <param name="levelData">It is at that stage already.</param>
    public async Task PlaySubLevelCompletedAnimation(BaseLevelData levelData, bool isDebug)
    {
        (Node.ActiveSelf, m_arrival.ActiveSelf, m_isSkipped) = (true, false, false);
        try
        {
            if (!isDebug) await Wait.Seconds(m_startDelay, DestroyToken);
            await m_adsModule.InterstitialAdsModule.ShowBetweenStages(m_levelModeProvider.GetCurrentLevelMode(), DestroyToken);
            m_skipButton.Clicked += OnSkip;
            await Task.WhenAll(SwitchStage(levelData), m_previewAnimation.ShowWidget(levelData));
        }
        finally
        {
            m_skipButton.Clicked -= OnSkip;
            if (!IsDestroyed) Node.ActiveSelf = false;
        }
    }

    async Task SwitchStage(BaseLevelData levelData)
    {
        await m_animationController.PlayLevelHideAnimation();
        DestroyToken.ThrowIfCancellationRequested();
        await m_gameplayInitializer.CompleteStage(levelData);
        m_analyticsProvider.SendLevelStageStartEvent(levelData);
        m_arrival.ActiveSelf = true;
        if (!m_isSkipped) await m_animationController.PlayLevelShowAnimation();
        DestroyToken.ThrowIfCancellationRequested();
        m_animationController.Skip();
    }

    /// <summary>Only the movements end: the board is still built, once.</summary>
    void OnSkip()
    {
        m_isSkipped = true;
        m_previewAnimation.Skip();
        Tweens.Kill(m_animationController);
    }

    /// <summary>For a level's screen, above everything else.</summary>
    internal static Node Create(out SubLevelCompletedWidget widget)
    {
        widget = new() { m_skipButton = new() { Transition = ControlTransition.None }, m_animationController = new(), m_previewAnimation = new() };
        return new("NextStage", active: false, rect: UiRect.Fill())
        {
            widget, widget.m_animationController, new TouchArea(), widget.m_skipButton, new BackKey(widget.m_skipButton), widget.m_previewAnimation.Build(""),
            (widget.m_arrival = new("Arrival", active: false) { new Arrival(widget) }),
        };
    }

    /// <summary>There while the next stage comes: who begins to type it need not wait. What was typed before still belonged to the solved one.</summary>
    sealed class Arrival(SubLevelCompletedWidget widget) : Component, IFlourish
    {
        public void Finish() => widget.OnSkip();
    }
}
