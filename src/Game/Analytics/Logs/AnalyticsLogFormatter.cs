/*
 * Turns an analytics event into one line of JSON with the time, the event's name, the service and
 * a list of parameters. FormatLog builds the tree, and ToJson converts each value, calling itself
 * for the elements of lists.
 */
using System.Collections;
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

public interface IAnalyticsLogFormatter
{
    string FormatLog(AnalyticsType analyticsType, AnalyticsEvent analyticsEvent);
}

/// <summary>One line of JSON. A parameter without a value has no type either.</summary>
sealed class AnalyticsLogFormatter : IAnalyticsLogFormatter
{
    public string FormatLog(AnalyticsType analyticsType, AnalyticsEvent analyticsEvent) => new JObject
    {
        ["Time"] = TimeExtensions.GetNowTimestamp(),
        ["EventName"] = analyticsEvent.Name,
        ["AnalyticsType"] = analyticsType.ToString().ToLowerInvariant(),
        ["Parameters"] = new JArray(analyticsEvent.Parameters.Select(parameter => new JObject
        {
            ["Name"] = parameter.Key,
            ["Value"] = ToJson(parameter.Value),
            ["Type"] = parameter.Value?.GetType().FullName,
        })),
    }.ToString(Formatting.None);

    /// <summary>
    /// Numbers and booleans keep their JSON form, and other single values become texts in the
    /// invariant culture. Strings are kept out of the list case because they are enumerable too:
    /// "ab" would otherwise become an array of two letters. A list of 1 and null becomes [1,null].
    /// </summary>
    static JToken ToJson(object? value) => value switch
    {
        null or bool or int or long or float or double or decimal => new JValue(value),
        IEnumerable list and not string => new JArray(list.Cast<object?>().Select(ToJson)),
        _ => new JValue(Convert.ToString(value, CultureInfo.InvariantCulture)),
    };
}
