using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Rewards;

/// <summary>Holds an offer back while a level introduces itself, a lesson runs or a cell is being chosen for a hint.</summary>
public sealed class SessionBoosterRestartProvider(SignalBus signalBus, UIManager uiManager, TutorialProgressProvider tutorials) : IInitializable, ILateDisposable
{
    readonly CompositeDisposable m_subscriptions = [];
    bool m_isLevelBeginning;

    public bool CanRestartBooster => !m_isLevelBeginning && !tutorials.IsAnyTutorialActive() && uiManager.TryGetPanel<HintFadePanel>() is null;

    public void Initialize()
    {
        signalBus.Listen<LevelEnterSignal>(m_subscriptions, _ => m_isLevelBeginning = true);
        signalBus.Listen<LevelPreviewsShowedSignal>(m_subscriptions, _ => m_isLevelBeginning = false);
        signalBus.Listen<LevelExitSignal>(m_subscriptions, _ => m_isLevelBeginning = false);
    }

    public void LateDispose() => m_subscriptions.Dispose();
}
