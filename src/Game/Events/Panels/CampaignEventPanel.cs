using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events;

/// <summary>The popup of an event that is played in the campaign, with the way into its next level.</summary>
public abstract class CampaignEventPanel : BaseEventPanel
{
    [Inject] IStartLevelManager StartLevelManager { get; set; } = null!;
    [Inject] EndlessModeProvider EndlessModeProvider { get; set; } = null!;

    /// <summary>Without a level it only closes.</summary>
    protected void OnPlayButtonClick()
    {
        var mode = EndlessModeProvider.GetEndlessMode();
        OnClosePanel(mode == ELevelMode.None ? EStackablePanelCloseAction.Close : EStackablePanelCloseAction.Play);
        if (mode == ELevelMode.None) return;

        StartLevelManager.TryStartLevel(mode, EInterstitialShowPlacement.StartLevel, isStarted =>
        {
            if (isStarted) Menus.HidePanel<EndlessMenuPanel>();
        });
    }
}
