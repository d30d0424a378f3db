/*
 * Binds the announcer's settings, signal and services, and ties the announcer into the steps that
 * the game panel runs when a level is presented. LevelAnnouncerActivationElement takes part only
 * when a level starts and passes the work to IAnnouncerCore.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Play;

public sealed class LevelAnnouncerActivationElement(IGamePanelActivationElementsContainer container, IAnnouncerCore announcerCore) : GamePanelActivationElement(container)
{
    public override int ActivationOrder => 20;

    public override bool CanShow(GamePanelActivationData data) =>
        data.ShowTrigger == ELevelPreviewTrigger.StartLevel && announcerCore.CanShowAnnouncer(data.LevelData);

    /// <summary>
    /// The task ends with the announcement, so whoever awaits it waits for the note. Its bool
    /// result is not passed on.
    /// </summary>
    public override Task ShowElement(GamePanelActivationData data) => announcerCore.TryShowAnnouncer(data.LevelData);
}

public sealed class AnnouncerModuleInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<AnnouncerConfig>();
        Container.Signals.Declare<AnnouncerShowSignal>(SignalRule.Optional);
        Container.Bind<AnnouncerDataProvider>();
        Container.Bind<IAnnouncerCore, AnnouncerCore>();
        Container.BindInterfaces<LevelAnnouncerActivationElement>();
        Container.BindInterfaces<MasterMindGamePanelActivationElement>();
    }
}
