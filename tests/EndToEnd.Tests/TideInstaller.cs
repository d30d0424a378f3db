using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.Tide;

/// <summary>The tide brings shells into the levels of the campaign. Whoever gathers them all gets three hints.</summary>
public sealed class TideInstaller : Installer
{
    const EEventCategory Tide = (EEventCategory)100;

    public override void InstallBindings()
    {
        var shell = Resources.Load<Sprite>("shell-token");
        Container.BindSettings<TideRemoteConfig>();
        Container.Bind<EventCategoryDefinition>().From(new EventCategoryDefinition(Tide)
        {
            Calendar = static container => container.Resolve<TideRemoteConfig>().Runs,
            HasTokens = true,
            Events = [new() { EventId = "Tide", LocalizationItemList =
            [
                new() { ItemId = "title_key_1", LocalizationKey = "tide.title" }, new() { ItemId = "enter_button_title_key", LocalizationKey = "tide.title" },
                new() { ItemId = "description_key", LocalizationKey = "tide.about" }, new() { ItemId = "rules_key", LocalizationKey = "tide.rules" },
            ] }],
            Rewards = [new() { EventName = "Tide", LevelsRewards = [new() { Id = "hints", Rewards = [new() { RewardType = RewardType.Hint, Value = 3 }] }] }],
            Look = new() { CurrencyIcon = shell, CurrencyInGameIcon = shell, CurrencyInGameSize = new(40, 40), CurrencyInGamePosition = new(0, 0) },
            Screens = new Dictionary<EEventResourcesType, ITemplate>
            {
                [EEventResourcesType.EventMenuButton] = new TideEnterButtonTemplate(),
                [EEventResourcesType.EventPanel] = new TidePanelTemplate(),
                [EEventResourcesType.EventTutorialPanel] = new RegularEventTutorialPanelTemplate(),
                [EEventResourcesType.EventFinishPanel] = new TideFinishPanelTemplate(),
                [EEventResourcesType.EventCounterPanel] = new EventCounterPanelTemplate(),
                [EEventResourcesType.EventCurrency] = new CellEventCurrencyTemplate(),
                [EEventResourcesType.EventResultWidget] = new ResultCurrencyTargetTemplate(),
            },
        });
    }
}

/// <summary>Its runs are those of the list "tide" in <c>content/events/calendar.json</c>.</summary>
public sealed class TideRemoteConfig : RemoteConfig
{
    [EventRuns("list_tide")] public List<EventScheduleData> Runs = [];
}

public sealed class TidePanel : BaseChestEventPanel
{
    protected override List<RewardData> GetRewards() => GetRewardConfig()!.Rewards;
}

public sealed class TideFinishPanel : BaseEventFinishPanel;

sealed class TideEnterButtonTemplate() : CurrencyEnterButtonTemplate("chest");

sealed class TidePanelTemplate : CurrencyEventPanelTemplate<TidePanel>
{
    protected override Node Prize(TidePanel panel) => panel.BuildChest();
}

sealed class TideFinishPanelTemplate : Template<TideFinishPanel>
{
    protected override Node Build(TideFinishPanel panel) => EventKit.TimeIsUp(panel, new ChestEventAnimationController().Build());
}
