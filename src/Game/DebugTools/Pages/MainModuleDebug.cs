/*
 * Gathers switches and actions from many features on one console page, which the controller
 * publishes as "Main Module". The page keeps almost no state of its own: its properties read and
 * write the injected models, configs and Preferences directly. What outlasts a session therefore
 * depends on the target. Bomb covers and cleared purchases or tutorials are saved through their
 * models, the endless level overrides go to Preferences, and the fog options change the config
 * object with no save here. Other actions fire signals for their features to answer.
 */
using System.ComponentModel;
using System.Globalization;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Save;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.DebugTools;

public sealed class MainModuleDebugController(Container container) : BaseModuleDebugController<MainModuleDebug>(container)
{
    public override string DebugName => "Main Module";
}

/// <summary>What a tester wants to see or bend, and no feature has a page for.</summary>
public sealed class MainModuleDebug : BaseModuleDebug
{
    /// <summary>
    /// The group names under which the console gathers the members below.
    /// </summary>
    const string General = "DEV", Mechanics = "Mechanics", Purchases = "Purchase History", Level = "Endless Level";

    [Inject] readonly GrowthbookConfig m_growthbookConfig = null!;
    [Inject] readonly UIManager m_uiManager = null!;
    [Inject] readonly SignalBus m_signalBus = null!;
    [Inject] readonly ICachedSettingsLogger[] m_cachedSettingsLoggers = [];
    [Inject] readonly GameTime m_time = null!;
    [Inject] readonly GameModel m_gameModel = null!;
    [Inject] readonly CellFogRemoteConfig m_fogConfig = null!;
    [Inject] readonly EnergyController m_energyController = null!;
    [Inject] readonly UserPurchaseModel m_purchaseModel = null!;
    [Inject] readonly UserPurchaseHistoryProvider m_purchases = null!;
    [Inject] readonly TutorialStorageModel m_tutorialStorageModel = null!;
    [Inject] readonly TutorialManager m_tutorialManager = null!;
    [Inject] readonly ISaveService m_saveService = null!;

    /// <summary>Whose definitions of the feature flags are in use.</summary>
    [Category("Growthbook")]
    public string Environment => m_growthbookConfig.ConnectionsUrlDev.Prepend(m_growthbookConfig.ConnectionUrlProd)
        .FirstOrDefault(known => known.Url == Preferences.GetString(GrowthbookWaiterDebug.SavedUrlKey, m_growthbookConfig.ConnectionUrlProd.Url))?.ToString() ?? "Unknown";

    [Category(General), NumberRange(0, 1000)]
    public int Lives
    {
        get => m_energyController.CurrentEnergyCount;
        set => m_energyController.DebugSetLife(value);
    }

    /// <summary>
    /// Changes the loaded remote data in place; there is no save call here, unlike for the bomb
    /// covers below.
    /// </summary>
    [Category(Mechanics)]
    public ECellFogType FogType
    {
        get => m_fogConfig.RemoteData.FogType;
        set => m_fogConfig.RemoteData.FogType = value;
    }

    [Category(Mechanics)]
    public bool ShowFogPreviewEveryLevel
    {
        get => m_fogConfig.RemoteData.ShowPreviewEveryLevel;
        set => m_fogConfig.RemoteData.ShowPreviewEveryLevel = value;
    }

    [Category(Mechanics)]
    public bool UseLightCoverOnPreviewBombs
    {
        get => m_gameModel.Data.UseLightCoverOnPreviewBombs.Value;
        set
        {
            // The value must be in Data before Save, or the old one would be stored.
            m_gameModel.Data.UseLightCoverOnPreviewBombs.Value = value;
            m_gameModel.Save();
        }
    }

    [Category(Mechanics)]
    public bool UseLightCoverOnInactiveBombs
    {
        get => m_gameModel.Data.UseLightCoverOnInactiveBombs.Value;
        set
        {
            m_gameModel.Data.UseLightCoverOnInactiveBombs.Value = value;
            m_gameModel.Save();
        }
    }

    /// <summary>
    /// Shares its key with VelkPaletteEndlessVisualLoader and is stored as 1 or 0; any number other
    /// than 1 reads as off.
    /// </summary>
    [Category(Level), Sort(0)]
    public bool OverrideDifficulty
    {
        get => Preferences.GetInt(VelkPaletteEndlessVisualLoader.ForceDifficultyKey) == 1;
        set => Preferences.SetInt(VelkPaletteEndlessVisualLoader.ForceDifficultyKey, value ? 1 : 0);
    }

    /// <summary>
    /// Stored as the enum's number and cast back without a check, so renumbering ELevelDifficulty
    /// would change what a stored choice means. It has a key of its own: choosing a difficulty does
    /// not switch the override on.
    /// </summary>
    [Category(Level), Sort(1)]
    public ELevelDifficulty Difficulty
    {
        get => (ELevelDifficulty)Preferences.GetInt(VelkPaletteEndlessVisualLoader.ForcedDifficultyKey);
        set => Preferences.SetInt(VelkPaletteEndlessVisualLoader.ForcedDifficultyKey, (int)value);
    }

    [Category(Level), Sort(2)]
    public bool MasterMind
    {
        get => Preferences.GetInt(VelkPaletteEndlessVisualLoader.ForceMasterMindKey) == 1;
        set => Preferences.SetInt(VelkPaletteEndlessVisualLoader.ForceMasterMindKey, value ? 1 : 0);
    }

    /// <summary>
    /// Lives with the page object and is not stored, so a new page begins at 31 days again.
    /// </summary>
    [Category(Purchases), Sort(0), NumberRange(0, 36500)]
    public int PeriodInDays
    {
        get;
        set
        {
            field = value;
            OnPropertyChanged();
        }
    } = 31;

    /// <summary>
    /// Computed anew at each read from the moment PeriodInDays before UtcNow. The invariant culture
    /// keeps a decimal point whatever the device's language, with at most two decimals: 4.5 gives
    /// 4.5$ and 4.567 gives 4.57$.
    /// </summary>
    [Category(Purchases), Sort(1)]
    public string AveragePurchase => string.Create(CultureInfo.InvariantCulture, $"{m_purchases.GetUserAverageCheckValue(m_time.UtcNow.AddDays(-PeriodInDays)):0.##}$");

    [Category(Purchases), Sort(2)]
    public void ClearPurchaseHistory()
    {
        m_purchaseModel.Data.PurchasingData.Clear();
        m_purchaseModel.Save();
        // AveragePurchase has no setter to announce it, so the console is told here, after the
        // history is empty.
        OnPropertyChanged(nameof(AveragePurchase));
    }

    [Category(General)] public void ShowLoadingPanel() => m_uiManager.ShowPanel<GameplayLoadingPanel>(new GameplayLoadingPanelData());
    [Category(General)] public void HideLoadingPanel() => m_uiManager.HidePanel<GameplayLoadingPanel>();
    /// <summary>Events and tasks that run take the settings of now, in place of those with which they began.</summary>
    [Category(General)] public void CacheModuleFixedSettings() => m_signalBus.TryFire(new UpdateCachedSettingsSignal());

    [Category(General)]
    public void LogFixedEventSettings()
    {
        foreach (var logger in m_cachedSettingsLoggers) logger.LogCachedSettings();
    }

    [Category(General)] public void StartHintPromotion() => m_signalBus.TryFire(new DebugPromotionStartSignal());

    [Category(General)]
    public void OpenPromoCodePanel()
    {
        // Does nothing unless the endless menu is showing.
        if (m_uiManager.IsShow<EndlessMenuPanel>()) m_uiManager.ShowPanel<EnterPromoCodePanel>();
    }

    [Category(General)]
    public void ClearTutorials()
    {
        // Finished tutorials and the steps of unfinished ones are kept apart, so both are emptied
        // and saved before the manager is cleared.
        m_tutorialStorageModel.Data.CompletedTutorials.Clear();
        m_tutorialStorageModel.Data.SaveTutorialStepsDictionary.Clear();
        m_tutorialStorageModel.Save();
        m_tutorialManager.ClearTutorials();
    }

    /// <summary>Nothing is saved from here on, or the game would write the progress back as it quits.</summary>
    [Category(General), Sort(100)]
    public async Task ClearAllProgress()
    {
        await Wait.UnscaledSeconds(0.5);
        // The order matters: new saves are barred first, then those under way are awaited, and
        // only then is anything deleted. Deleting sooner would let a late save bring a file back.
        m_saveService.IsSaveAllowed.Value = false;
        SaveUtils.SetStatusRecordingSavesToFile(false);
        await SaveUtils.WhenSaved();
        Preferences.DeleteAll();
        Preferences.Flush();
        // A link is no part of the saves, and neither is what it leads to. The console's own settings outlast them.
        var saves = Directory.GetFiles(Folders.Persistent, "*", PellorCoreUtils.AllWithoutLinks);
        // Except compares paths as plain strings, so the two paths to keep must be spelled exactly
        // as GetFiles returns them. The deletes are wrapped one by one, not as a whole loop.
        foreach (var file in saves.Except([SavesLock.FilePath, PellorDebugRuntime.SettingsPath])) Log.Try(() => File.Delete(file));
        GameHost.Current.Quit();
    }
}
