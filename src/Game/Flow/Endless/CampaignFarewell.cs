using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Levels;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Flow;

/// <summary>The town says thank you, in the menu, to whoever has solved the last quote; and once more if the campaign has grown since.</summary>
public sealed class CampaignFarewell(
    IPopupStackObservable menu, PopupStackManager popups, QuotesElsewhere quotes, EndlessLevelsCountProvider campaign, EndlessStorageModel storage)
    : IPopupStackObserver, IInitializable, IDisposable
{
    /// <summary>The farewell comes before popups about something that begins.</summary>
    const int Priority = 1000;

    [Inject] GrowthbookIniter Flags { get; set; } = null!;
    [Inject] LevelsLoaderRemoteConfig Source { get; set; } = null!;
    [Inject] EndlessRemoteLevelsLoader Levels { get; set; } = null!;

    public int StackPriority => 0;

    public void Initialize() => menu.AddObserver(this);
    public void Dispose() => menu.RemoveObserver(this);

    /// <summary>Not before the player goes on: who ends the game while everybody arrives is thanked again.</summary>
    public void End()
    {
        storage.Data.LevelsData.LevelsAtFarewell = campaign.GetMaxLevelsCount();
        storage.Save();
        BeginAgain().Forget();
    }

    /// <summary>Who was thanked gets the levels once more. The flags that say so are else asked at the start only, and the game may stay open for weeks.</summary>
    async Task BeginAgain()
    {
        Flags.Update(Source);
        await Levels.TryLoadBundle("auto");
        campaign.RequestMetafile();
    }

    public Task UpdatePopupStack()
    {
        if (quotes.IsCampaignSolved && storage.Data.LevelsData.LevelsAtFarewell < campaign.GetMaxLevelsCount())
            popups.AddPopupToStack(new()
            {
                PanelGuid = UIPanelsGuidUtils.GetGuidByPanelType<CampaignFarewellPanel>(), Priority = Priority,
                IgnoreCooldown = true, IgnorePriority = true, IgnoreSizeLimit = true, NeedsNoRoom = true,
            });
        return Task.CompletedTask;
    }
}
