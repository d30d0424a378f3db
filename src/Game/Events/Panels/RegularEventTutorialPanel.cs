/*
 * Fills the rules page whenever it is shown. The token picture comes from the event's visual
 * config and the text from its own localization key, both looked up with Data.TutorialDetails.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <summary>The rules of an event with tokens, on one page.</summary>
public class RegularEventTutorialPanel : BaseEventTutorialPanel
{
    [Wired] internal UIButtonWidget m_closeButton = null!;
    internal Image? m_tokenImage;
    internal Glyphora? m_rulesText;

    [Inject] EventsModuleDataProvider Events { get; set; } = null!;
    [Inject] EventVisualController VisualController { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        // Without a token image the right side isn't evaluated at all; with one, a missing visual
        // config sets its sprite to null.
        m_tokenImage?.Sprite = VisualController.GetVisualConfig(Data!.TutorialDetails)?.CurrencyInGameIcon;
        m_rulesText?.SetText(Terms.Translate(Events.GetLocalizationKey(Data!.TutorialDetails, "rules_key")));
        Subscribe(m_closeButton.EventButtonClick, _ => OnClosePanel());
    }
}
