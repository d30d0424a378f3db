/*
 * Holds the three attribution values as text, which stay empty strings until Initialize fills them
 * from the attribution's data.
 */
using Zarnock.Engine;

namespace Zarnock.Game.Analytics;

/// <summary>What brought the player to the game. All is empty until the attribution has told it.</summary>
public sealed class ConversionData
{
    internal const string MediaSourceKey = "media_source", CampaignKey = "campaign", DeepLinkValueKey = "deep_link_value";

    public string MediaSource { get; private set; } = "";
    public string Campaign { get; private set; } = "";
    public string DeepLinkValue { get; private set; } = "";

    /// <summary>
    /// A missing key or a null value turns into an empty string, and other types into their text. A
    /// later call replaces all three values.
    /// </summary>
    public void Initialize(IReadOnlyDictionary<string, object?> data)
    {
        (MediaSource, Campaign, DeepLinkValue) = (Text(MediaSourceKey), Text(CampaignKey), Text(DeepLinkValueKey));
        if (MediaSource == "restricted")
        {
            MediaSource = "facebook ads";
            Log.Info("Appsflyer media_source param value set as \"facebook ads\" instead \"restricted\"");
        }
        // Logged only when the key came along, even if its value is empty.
        if (data.ContainsKey(CampaignKey)) Log.Info($"Appsflyer campaign param is {Campaign}");

        string Text(string key) => $"{data.GetValueOrDefault(key)}";
    }
}
