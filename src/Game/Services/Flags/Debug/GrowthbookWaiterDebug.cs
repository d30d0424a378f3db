/*
 * Settles the url for this start: the saved one, or else the one that the tester presses in
 * GrowthbookDebugPopup, which is then saved for later starts.
 */
using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <summary>Asks the tester once which definitions the game is to use.</summary>
sealed class GrowthbookWaiterDebug(UIManager uiManager) : GrowthbookWaiter
{
    public const string SavedUrlKey = "GrowthbookSavedURL";

    protected override async Task<string> ChooseUrl(CancellationToken token)
    {
        // Asks whether the key exists, not what it holds, so a saved empty url counts as an answer
        // too.
        if (Preferences.Has(SavedUrlKey)) return Preferences.GetString(SavedUrlKey);
        var data = new GrowthbookDebugPanelData { UrlProd = Config.ConnectionUrlProd, UrlsDev = Config.ConnectionsUrlDev };
        await uiManager.AskAtStart<GrowthbookDebugPopup>(data, token);
        Preferences.SetString(SavedUrlKey, data.SelectedUrl);
        return data.SelectedUrl;
    }

    protected override void ReportFailure() => MetaLogger.Get(LogCategories.Growthbook).LogError("Growthbook initialization error!");
}
