using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.Albums;

/// <summary>Gives the pack that a won level brings, and opens it over the level's result.</summary>
public sealed class AlbumLevelPacks(
    IWinPanelElementsContainer container, SignalBus signals, IAlbumEndlessLevelsRewardProvider campaign, IAlbumReviveCurrencyProvider current,
    RewardApplyBehaviourFactory behaviours, AlbumAnalytics analytics) : IWinPanelElement, IInitializable, ILateDisposable
{
    /// <summary>Its cards are in the album already.</summary>
    RewardData? m_unopened;

    public int Order => 0;

    public void Initialize()
    {
        container.RegisterElement(this);
        signals.Subscribe<LevelCompletedSignal>(OnLevelCompleted);
    }

    public void LateDispose() => container.UnRegisterElement(this);

    public bool CanShow() => m_unopened is not null;

    public async Task ShowElement()
    {
        if (m_unopened is not { } pack) return;
        m_unopened = null;
        await behaviours.OpenPack(pack);
    }

    void OnLevelCompleted(LevelCompletedSignal signal)
    {
        m_unopened = signal.LevelMode switch
        {
            ELevelMode.Endless => campaign.GetCompletedEndlessLevelReward(),
            ELevelMode.MonthlyEvent => current.GetCurrentLevelReward(),
            _ => null,
        };
        if (m_unopened is null) return;
        behaviours.Grant(m_unopened);
        analytics.SendGetPackEvent(signal.LevelMode == ELevelMode.Endless ? "endless" : "monthly_event");
    }
}
