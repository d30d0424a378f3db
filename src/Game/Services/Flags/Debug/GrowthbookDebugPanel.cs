using System.ComponentModel;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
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

sealed class ABDebugTools : BaseModuleDebug
{
    [Inject] readonly IABTestService m_abTestService = null!;

    /// <summary>Counted from 1; 0 leaves it to chance. It counts from the next start on.</summary>
    [Category("User"), DisplayName("Debug A/B Test Group"), NumberRange(0, 3)]
    public int ABTestGroup
    {
        get => m_abTestService.DebugTestGroup + 1;
        set
        {
            m_abTestService.DebugTestGroup = value - 1;
            OnPropertyChanged();
        }
    }
}
