using Newtonsoft.Json;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.LocalServices;

/// <summary>Which shops of the town have a notice out. Without any, this machine has no advertisements.</summary>
public sealed class TownNoticesConfig : RemoteConfig, IAdsAllowedChecker
{
    [field: RemoteJSONField("town_notices", typeof(NoticeBoard))] public NoticeBoard Board { get; set; } = new();

    public bool AreAdsAllowed => Board.Shops.Length > 0;

    public sealed class NoticeBoard
    {
        /// <summary>By their keepers, as pictures and terms name them: "lighthouse-keeper".</summary>
        [JsonProperty("shops")] public string[] Shops { get; set; } = [];

        /// <summary>How long one has to be looked at to earn something.</summary>
        [JsonProperty("reading_seconds")] public float ReadingSeconds { get; set; } = 4;
    }
}
