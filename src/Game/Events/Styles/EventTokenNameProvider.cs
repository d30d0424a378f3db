/*
 * Looks up the translated name of an event's currency. Outside the Regular category, a non-empty
 * chest_token_name in the palette of the present run wins; otherwise the token_name key from the
 * event settings is used.
 */
using Zarnock.Game.App;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events;

public sealed class EventTokenNameProvider(EventsReskinProvider styles, EventSettingsConfig settings)
{
    /// <summary>What the currency of an event is called, in the player's language.</summary>
    public string GetTokenName(string eventName) =>
        settings.GetEventCategory(eventName) != EEventCategory.Regular
        && styles.GetVisualConfig(eventName)?.Find<StringData>("chest_token_name") is { Value: { Length: > 0 } term }
            ? Terms.Translate(term)
            : GetDefaultTokenName(eventName);

    public string GetDefaultTokenName(string eventName) => Terms.Translate(settings.GetLocalizationKey(eventName, "token_name"));
}
