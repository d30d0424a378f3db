using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Fireworks;

/// <summary>The event in which some won levels bring fireworks, which open letters in the levels that follow.</summary>
public sealed class FireworksInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<FireworksRemoteConfig>();
        Container.Bind<FireworksProvider>();
        Container.BindInterfaces<FireworksModule>();
        Container.BindInterfaces<FireworksBoosterController>();
        Container.BindInterfaces<FireworksBoosterActivationElement>();
        Container.BindInterfaces<FireworksWinPanelElement>();
        Container.BindInterfaces<FireworksAnalyticsProvider>();
        Container.BindInterfaces<FireworksNotifications>();
        Container.BindPart(ScreenPlace.ResultProgress, FireworksResultProgressWidget.Create);
        Container.BindDebugPage<FireworksEventDebugInitializer>();

        Container.Bind<EventCategoryDefinition>().From(new EventCategoryDefinition(EEventCategory.Fireworks)
        {
            Schedule = static container => container.Create<FireworksEventScheduleDataProvider>(),
            Start = static container => container.Create<FireworksEventStartBehaviour>(),
            Finish = static container => container.Create<FireworksEventFinishBehaviour>(),
            Fixation = static container => container.Create<FireworksEventSettingsFixationController>(),
            KeepsButton = true,
        });
        BindWarnings();
    }

    /// <summary>Who is about to give up a level is told that the fireworks go with it.</summary>
    void BindWarnings()
    {
        const EInterstitialShowPlacement Exit = EInterstitialShowPlacement.FireworksFailExit;

        Container.Bind<FireworksLoseProgressPopupCondition>();
        Container.Bind<LoseProgressPopupResourcesData>().From(static container => new LoseProgressPopupResourcesData(
            typeof(FireworksLoseProgressPanel), Priority: 5, container.Resolve<FireworksLoseProgressPopupCondition>())
        {
            DataCreator = new() { InterExitToMenuPlacement = Exit },
        });
        Container.Bind<RevivePanelAsset>().From(static container => new RevivePanelAsset(
            RevivePopupType.Fireworks, typeof(FireworksLosePopup), container.Resolve<FireworksLoseProgressPopupCondition>())
        {
            Analytics = new(FireworksLoseProgressPanel.RevivePlacement, InterExitToMenuPlacement: Exit),
        });
    }
}
