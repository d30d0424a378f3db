/*
 * Registers what the constellation event needs: the picture factory, its notifications and the
 * definition of its category. The schedule and the fixation are given as functions of a container,
 * so binding creates neither of them.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Events.Stars;

/// <summary>The constellations: an event of the campaign in which tokens draw a picture.</summary>
public sealed class StarsEventInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Bind<EventPictureWidgetFactory>();
        Container.BindInterfaces<CurrencyEventNotifications>().WithArguments("Constellations", "stars");
        Container.Bind<EventCategoryDefinition>().From(new EventCategoryDefinition(EEventCategory.Regular)
        {
            HasTokens = true,
            Schedule = static container => container.Create<RegularEventScheduleDataProvider>(),
            Fixation = static container => container.Create<RegularEventSettingsFixationController>(),
        });
    }
}

/// <summary>
/// Feeds the campaign schedule with the list of regular events, under the same category that the
/// installer defines.
/// </summary>
public sealed class RegularEventScheduleDataProvider() : CampaignEventScheduleDataProvider(EEventCategory.Regular)
{
    protected override List<EventScheduleData> GetEventsList() => Schedule.EventScheduleDataListRegular;
}
