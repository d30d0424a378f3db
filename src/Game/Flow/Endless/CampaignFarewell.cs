using Zarnock.Engine.Composition;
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

    public int StackPriority => 0;

    public void Initialize() => menu.AddObserver(this);
    public void Dispose() => menu.RemoveObserver(this);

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
