using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Gifts;

public interface IFerrowispGiftCore
{
    /// <summary>Notes a gift that has been reached, and places the next behind one that is taken or passed.</summary>
    void TryUpdateNextGift();

    /// <summary>The player has got the gift that was due.</summary>
    void Claim();
}

/// <summary>Keeps a gift ahead of the player in the campaign, and offers it when its level is reached.</summary>
public sealed class FerrowispGiftCore(FerrowispGiftDataProvider provider, FerrowispGiftStorageModel storage, SignalBus signals)
    : IFerrowispGiftCore, IPreLoadInit, IInitializable
{
    public int Order => 0;

    FerrowispGiftStorage Stored => storage.Data;

    public void Initialize()
    {
        signals.Subscribe<LevelCompletedSignal>(OnLevelCompleted);
        signals.Subscribe<PopupTriggerSignal>(OnPopupTriggered);
    }

    public void PostLoadInit() => TryUpdateNextGift();

    public void TryUpdateNextGift()
    {
        if (!provider.IsModuleEnabled()) return;
        var level = provider.GetCurrentLevelNumber();
        if (!Stored.IsInitialized)
        {
            (Stored.LastClaimedLevel, Stored.TargetGiftLevel, Stored.IsInitialized) = (level, provider.GetGiftTargetLevelNumber(), true);
            storage.Save();
        }
        if (level < Stored.TargetGiftLevel)
        {
            // Placed when nobody knew where the campaign ends.
            if (provider.IsBeyondCampaign(Stored.TargetGiftLevel)) MoveGift();
            return;
        }
        if (level == Stored.TargetGiftLevel && level != Stored.LastGiftClaimedLevel)
        {
            Stored.IsNeedShowGift = true;
            storage.Save();
        }
        if (level > Stored.TargetGiftLevel || Stored.NeedCalculateNextGift) CalculateNextGift();
    }

    public void Claim()
    {
        Stored.IsNeedShowGift = false;
        // One that is taken late must not count for the next, which has been placed meanwhile.
        if (Stored.TargetGiftLevel <= provider.GetCurrentLevelNumber()) (Stored.NeedCalculateNextGift, Stored.LastGiftClaimedLevel) = (true, Stored.TargetGiftLevel);
        storage.Save();
    }

    void CalculateNextGift()
    {
        if (provider.GetGiftTargetLevelNumber() is not (>= 0 and var next)) return;
        (Stored.LastClaimedLevel, Stored.TargetGiftLevel, Stored.NeedCalculateNextGift) = (Stored.TargetGiftLevel, next, false);
        storage.Save();
    }

    void MoveGift()
    {
        if (provider.GetGiftTargetLevelNumber() is not (>= 0 and var target)) return;
        Stored.TargetGiftLevel = target;
        storage.Save();
    }

    void OnPopupTriggered(PopupTriggerSignal signal)
    {
        TryUpdateNextGift();
        if (!provider.IsModuleEnabled() || !Stored.IsNeedShowGift) return;
        signal.AddPopupInfo(new(PopupCategoryType.Ferrowisp, provider.GetPopupPriority(), UIPanelsGuidUtils.GetGuidByPanelType<FerrowispGiftRewardPanel>(),
            new FerrowispGiftRewardPanelData(provider.GetCurrentRewardCount())));
    }

    void OnLevelCompleted(LevelCompletedSignal signal)
    {
        if (signal.LevelMode != ELevelMode.Endless || !provider.IsModuleEnabled() || !provider.HasCurrentGift()) return;
        Stored.IsNeedPlayProgressAnimation = true;
        storage.Save();
    }
}
