/*
 * Fits campaign levels with a deck into the game as a level mode of their own. The start
 * controller, gameplay info and game panel all report the same SolitaireEndless mode, while the
 * palette loader uses a config id of that name. The panel template joins the campaign's title to
 * the card table and its hints. Hint counts are kept in a binary store, and two remote switches
 * are read through SolitaireDataProvider.
 */
using Halvane;
using MemoryPack;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Save;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Palette;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Solitaire;

// A level of the campaign that has a deck is played with cards. In all else it is a level of the campaign.

public sealed class SolitaireEndlessConfig : RemoteConfig
{
    /// <summary>
    /// Starts with the defaults, both switches on, so there is an object to read even when no
    /// remote value has been applied.
    /// </summary>
    [RemoteJSONFieldGrowthbook("solitaire_endless_remote_data", typeof(SolitaireEndlessRemoteData))] public SolitaireEndlessRemoteData RemoteData = new();
}

public sealed class SolitaireEndlessRemoteData
{
    public bool IsEndlessResetDeckForAd { get; set; } = true;

    /// <summary>The start button tells of the cards.</summary>
    public bool IsShowLevelModeWidget { get; set; } = true;
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class SolitaireEndlessStorageData
{
    /// <summary>
    /// Null until a hint count is first saved. The order number belongs to the saved format, so a
    /// new member needs a number of its own.
    /// </summary>
    [MemoryPackOrder(0)] public Dictionary<SolitaireHintType, int>? HintsDict { get; set; }
}

/// <summary>The hints of these levels are not those of the event.</summary>
[StoredAs("Zarnock.Solitaire.SolitaireEndlessDataModel")]
public sealed class SolitaireEndlessDataModel : BinaryDataModel<SolitaireEndlessStorageData>, ISolitaireHintsModel, IAutoBindDataModel, IAutoLoadDataModel
{
    /// <summary>
    /// A missing dictionary and a missing hint type both count as 0, so a new player needs no
    /// prepared entries.
    /// </summary>
    public int GetHintsCount(SolitaireHintType hintType) => Data.HintsDict?.GetValueOrDefault(hintType) ?? 0;

    /// <summary>
    /// Creates the dictionary on first use and overwrites the count of this one hint type; the
    /// others stay as they were. The whole store is saved after each call.
    /// </summary>
    public void SaveHintsModel(SolitaireHintModel hintModel)
    {
        (Data.HintsDict ??= [])[hintModel.HintType] = hintModel.HintsCount;
        Save();
    }
}

public sealed class SolitaireEndlessStartLevelController(
    IAdsModule adsModule, LevelModeProvider levelModeProvider, List<ILevelStartProcessor> processors, IStateComplete stateComplete,
    LevelConfigController levelConfigController, LevelSegmentationLevelDataProcessor segmentationProcessor, EndlessLevelsCountProvider levelsCountProvider)
    : BaseModeStartLevelController(adsModule, levelModeProvider, processors, stateComplete, levelConfigController, segmentationProcessor)
{
    protected override ELevelMode LevelMode => ELevelMode.SolitaireEndless;

    /// <summary>
    /// The mode depends on the supply of endless levels, not on the event's schedule or its switch.
    /// </summary>
    protected override bool CanStartLevel() => levelsCountProvider.EndlessLevelsExists;
}

public sealed class VelkPaletteSolitaireEndlessVisualLoader(PellorPaletteVisualConfigsContainer configs) : VelkPaletteBaseVisualLoader(configs)
{
    protected override string GetConfigId() => "SolitaireEndless";
}

public sealed class SolitaireEndlessGameplayInfo(UIManager uiManager) : IGameplayInfo
{
    public ELevelMode LevelMode => ELevelMode.SolitaireEndless;

    public void ShowInfo() => uiManager.ShowPanel<SolitaireEndlessInfoPanel>(new BaseEventTutorialPanelData());
}

public sealed class SolitaireEndlessGamePanel : EndlessGamePanel
{
    protected override ELevelMode GetLevelMode() => ELevelMode.SolitaireEndless;
}

sealed class SolitaireEndlessGamePanelTemplate : SolitaireGamePanelTemplate<SolitaireEndlessGamePanel, SolitaireEndlessGameplayInstaller>
{
    protected override Node Title() => EndlessGamePanelTemplate.LevelTitle();

    /// <summary>
    /// The assignment inside the argument hands one and the same initializer to the installer and
    /// to the table. Two separate instances would leave the installer holding one that the table
    /// doesn't use.
    /// </summary>
    protected override AbstractKeyboardController Keyboard(SolitaireEndlessGameplayInstaller installer) =>
        SolitaireTableTemplate.Create(installer.m_solitaireHintsInitializer = new SolitaireEndlessHintsInitializer());
}
