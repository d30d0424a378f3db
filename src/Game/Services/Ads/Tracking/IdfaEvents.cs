/*
 * Builds names such as "idfa_settings_prompt_click"; a source of None sends nothing, and any
 * source but SettingButton counts as "popup".
 */
using Zarnock.Game.Analytics;

namespace Zarnock.Game.Services;

static class IdfaEvents
{
    public static void SendIdfaEvent(this IAnalytics analytics, SourceShowIdfaType source, string step)
    {
        if (source != SourceShowIdfaType.None) analytics.CustomEvent($"idfa_{(source == SourceShowIdfaType.SettingButton ? "settings" : "popup")}_prompt_{step}");
    }
}
