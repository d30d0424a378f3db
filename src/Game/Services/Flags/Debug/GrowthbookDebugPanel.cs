/*
 * Offers two debug commands that delete all preferences or only the saved url, then flush and
 * quit, so that GrowthbookWaiterDebug finds no saved url at the next start and asks again.
 */
using System.ComponentModel;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

/// <summary>Has the next start ask again which definitions it is to use.</summary>
sealed class GrowthbookDebugPanel : BaseModuleDebug
{
    [Category("Growthbook")]
    public void RemoveAllDataAndQuit() => QuitAfter(Preferences.DeleteAll);

    [Category("Growthbook")]
    public void RemoveSavedUrlAndQuit() => QuitAfter(() => Preferences.Delete(GrowthbookWaiterDebug.SavedUrlKey));

    static void QuitAfter(Action remove)
    {
        remove();
        Preferences.Flush();
        GameHost.Current.Quit();
    }
}
