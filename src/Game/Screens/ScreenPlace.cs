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

    /// <summary>
    /// The row of cards above the button into the next level. Parts are as in <see cref="Menu"/>; they bring a <see cref="Engine.UI.LayoutElement"/> that
    /// tells how wide they are, and are <see cref="MenuCard.Height"/> high.
    /// </summary>
    MenuCards,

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
