using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Screens;

/// <summary>The places that installers fill with <see cref="ScreenPartBindings.BindPart"/>. A screen needs to know none of those who show something on it.</summary>
public enum ScreenPlace
{
    /// <summary>What a won level brings forward. It fills the result's screen; parts are a <see cref="Flow.ResultPopupProgressItemWidget"/>.</summary>
    ResultProgress,

    /// <summary>The button that starts the next level of the campaign. Parts are a <see cref="Flow.CampaignButtonPart"/>.</summary>
    CampaignButton,

    /// <summary>Lies over the menu. Parts that are a <see cref="Ui.Widgets.UIWidget"/> come and go with it, and may be an <see cref="IBeforeMenuPopups"/>.</summary>
    Menu,

    /// <summary>The head of a level's screen, beside its buttons.</summary>
    Level,

    /// <summary>What a player loses with a level. Parts are a <see cref="Flow.LevelStakeWidget"/>.</summary>
    AtStake,

    /// <summary>A second tab of the statistics. The part is a <see cref="Services.StatisticsTab"/>.</summary>
    Statistics,

    /// <summary>On a button that leads there.</summary>
    StatisticsButton,

    /// <summary>What stands at the button into a level and tells its kind. Parts are a <see cref="Flow.BaseStartLevelModePresenter"/>.</summary>
    StartBadge,

    /// <summary>The foot of the menu. Parts are a <see cref="Flow.FooterButtonWidget"/>, which <see cref="MenuFooterTemplate.Tab"/> makes.</summary>
    MenuFooter,
}

/// <summary>Stands for such a place in a template, and makes its parts on its own node, in the order of their installers.</summary>
public sealed class ScreenParts(ScreenPlace place) : Component
{
    [Inject] Container Container { get; set; } = null!;

    public Component[] All => field ??= Array.ConvertAll(Container.ResolveAll<ITemplate>(place), template => Container.Instantiate(template, Node));

    public IEnumerable<T> Of<T>() => All.OfType<T>();

    protected override void OnAwake() => _ = All;
}

public static class ScreenPartBindings
{
    /// <summary>Puts something on each screen that has this place.</summary>
    public static void BindPart<T>(this Container container, ScreenPlace place, Func<T> create) where T : Component =>
        container.Bind<ITemplate, PartTemplate>(place).From(new PartTemplate(typeof(T), create));

    sealed class PartTemplate(Type type, Func<Component> create) : ITemplate
    {
        public Type ComponentType => type;
        public Component Create() => create();
    }
}
