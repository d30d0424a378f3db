/*
 * Makes the data that a panel needs before it can be shown with something in it. A table leads
 * from a panel's type to a function that builds its data, and Of looks up the type of the panel it
 * is given and calls that function. A panel that isn't listed gets null.
 */
using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Player;

namespace Zarnock.Gallery;

/// <summary>What panels show here that say nothing without data.</summary>
static class Samples
{
    /// <summary>
    /// The values are functions, so levels are parsed and terms translated when a panel is asked
    /// for, not when the class loads, and each call gives new data. A bare new() in this table
    /// makes a plain UIPanelData.
    /// </summary>
    static readonly Dictionary<Type, Func<UIPanelData>> s_samples = new()
    {
        [typeof(ConfirmPopupPanel)] = () => new ConfirmPopupPanelData { Message = "The harbour is closed tonight. Come back with the morning tide." },
        [typeof(DialoguePopupPanel)] = () => new DialoguePopupPanelData
        {
            Message = "Leave this quote? It will wait for you as it is.",
            ConfirmButton = new(UiMessageBoardButtonType.Exit), DeclineButton = new(UiMessageBoardButtonType.No),
        },
        [typeof(EndlessWinPanel)] = () =>
        {
            var level = LevelScreen.Level("The best way to keep a promise is to make it small enough to carry home in one hand.", given: "");
            // The author is written to the current variant first, then the level is parsed, and
            // after that it goes into the panel's data. A level without a current variant would
            // throw here.
            level.GetCurrentLevelVariant()!.Author = "The Clockmaker";
            level.ParseLevel();
            return new BaseWinPanelPanelData(new(level) { Title = Terms.Translate("Level N", 12), Time = 247, IsWithoutHints = true });
        },
        [typeof(InAppHintShopPanel)] = () => new InAppHintShopPanelData(),
        [typeof(NoAdsPopupPanel)] = () => new NoAdsPopupPanelData("gallery"),
        [typeof(SettingsPanel)] = () => new SettingsPanelData(),
        [typeof(TutorialCardsPanel)] = () => new(),
        [typeof(NewSupportPanel)] = () => new(),
        [typeof(ConnectionProblemPopupPanel)] = () => new BaseConnectionPanelData(),
        [typeof(NotificationPopupPanel)] = () => new NotificationPopupPanelData { Message = "No connection. Your progress is kept on this computer." },
    };

    /// <summary>
    /// Looks for the exact runtime type, so a class derived from a listed panel finds nothing.
    /// </summary>
    public static UIPanelData? Of(AbstractUiPanel panel) => s_samples.GetValueOrDefault(panel.GetType())?.Invoke();
}
