/*
 * Decides when to announce a level's own number of mistakes, and holds the panel that does it. The
 * activation element checks the trigger, the stored flag and the level's tag, then opens
 * MasterMindPreviewPanel. The template builds that panel's card and its label, and Initialize
 * writes the number into the label. Element and panel both ask MasterMindProvider about the
 * current variant, so they agree on the level.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Play;

/// <summary>Tells players that a level counts mistakes its own way.</summary>
public sealed class MasterMindGamePanelActivationElement(
    IGamePanelActivationElementsContainer container, FieldCounterRemoteConfig config, FieldCounterStorageModel storageModel, MasterMindProvider provider,
    UIManager uiManager) : GamePanelActivationElement(container)
{
    public override int ActivationOrder => 14;

    public override bool CanShow(GamePanelActivationData data) =>
        data.ShowTrigger == ELevelPreviewTrigger.StartLevel
        && (!storageModel.Data.MasterMindPreviewShown || config.MasterMindRemoteData.AlwaysShowAnnouncer)
        && provider.TryGetMasterMindMechanic(data.LevelData.GetCurrentLevelVariant(), out _);

    public override Task ShowElement(GamePanelActivationData data)
    {
        // A level without a current counter skips the animation but still gets the panel.
        data.CounterController.CurrentFieldCounter?.ShowMasterMindAnimation();
        var shown = ShowPreviewPanel<MasterMindPreviewPanel>(uiManager, data);
        // The flag is stored as soon as the panel has been asked for, not when its task ends.
        // AlwaysShowAnnouncer overrides it in CanShow.
        storageModel.Data.MasterMindPreviewShown = true;
        storageModel.Save();
        return shown;
    }
}

public sealed class MasterMindPreviewPanel : DefaultLevelMechanicsPreviewPanel
{
    [Wired] internal Glyphora m_explanation = null!;
    [Inject] readonly MasterMindProvider m_provider = null!;

    public override void Initialize(UIPanelData? panelData)
    {
        base.Initialize(panelData);
        // The result can go unchecked because CanShow has already asked for the tag. Without one,
        // lives would be -1.
        m_provider.TryGetMasterMindMechanic(Data?.LevelData.GetCurrentLevelVariant(), out var lives);
        m_explanation.SetText(Terms.Translate("play.lives_of_level", lives));
    }
}

sealed class MasterMindPreviewPanelTemplate : Template<MasterMindPreviewPanel>
{
    protected override Node Build(MasterMindPreviewPanel panel) =>
        panel.Build("heart", Kit.Coral, "play.lives_of_level_name", Kit.Message(out panel.m_explanation));
}
