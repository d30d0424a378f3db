using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Services;

/// <summary>Finds out what a code that is no transfer is good for: levels, or a gift.</summary>
public sealed class PromoCodes(
    ServerUtils server, IAnalytics analytics, EndlessRemoteLevelsLoader levelsLoader, RewardModuleController gifts, RewardModuleStorageModel giftStorage,
    User user, ProgressTransfer transfer)
{
    public const string LevelsPrefix = "LV_";

    /// <summary>All of them come at once onto a screen, and may be anybody's.</summary>
    const int MostRewards = 20;

    /// <exception cref="IOException">They can't be written.</exception>
    /// <exception cref="UnauthorizedAccessException">The same.</exception>
    public async Task<bool> ApplyPromoLevels(string code)
    {
        if (await server.GetEndlessPromoCode(code) is not { IsSuccess: true, ResultText: var text }) return false;
        try
        {
            LevelsJson.ReadBundle(text.DecompressFromBase64());
            levelsLoader.InstallPromoLevels(text);
            return true;
        }
        catch (Exception e) when (e is FormatException or InvalidDataException or JsonException)
        {
            Log.Write(new(LogSeverity.Warning, $"The levels of a code can't be used: {e.Message}", e));
            return false;
        }
    }

    /// <summary>
    /// Puts what a code brings into the gift that is due to the player. Null when it brings nothing, or has brought it already. It may move the player
    /// anywhere, also back to the beginning: the progress from before is kept.
    /// </summary>
    /// <exception cref="IOException">That can't be written.</exception>
    /// <exception cref="UnauthorizedAccessException">The same.</exception>
    public async Task<List<RewardData>?> TakeGift(string code)
    {
        var (taken, name) = (giftStorage.Data.TakenCodes, code.ToUpperInvariant());
        if (taken.Contains(name) || await server.GetPromoCode(code) is not { IsSuccess: true, ResultText: var text }) return null;
        try
        {
            if (ReadGift(text.DecompressFromBase64()) is not { } rewards) return null;
            var names = string.Join(", ", rewards.Select(GetRewardName));
            if (rewards.Exists(static reward => reward.RewardType == RewardType.LevelProgress)) transfer.KeepReplaced();
            taken.Add(name);
            // No gift shows coins.
            user.CoinsCount += rewards.Where(static reward => reward.RewardType == RewardType.Money).Sum(static reward => reward.Value);
            user.Save();
            gifts.Keep(RewardModuleConverter.ConvertRewards(rewards));
            SendPromoCodeEvent(code, "success", names);
            return rewards;
        }
        catch (Exception e) when (e is FormatException or InvalidDataException or JsonException)
        {
            Log.Write(new(LogSeverity.Warning, $"The gift of a code can't be read: {e.Message}", e));
            return null;
        }
    }

    public void SendPromoCodeEvent(string code, string action, string rewardType = "") =>
        analytics.CustomEvent("promocode", new() { ["code"] = ProgressTransfer.Shorten(code), ["action"] = action, ["reward_type"] = rewardType });

    /// <summary>Null when there is nothing in it, or more than a gift can show.</summary>
    /// <exception cref="JsonException">The text is no list of rewards.</exception>
    internal static List<RewardData>? ReadGift(string json) =>
        JsonConvert.DeserializeObject<List<RewardData>>(json, RemoteField.JsonSettings) is { Count: > 0 and <= MostRewards } rewards && rewards.TrueForAll(HasContent)
            ? rewards
            : null;

    /// <summary>Pictures and progress are told by their id alone.</summary>
    static bool HasContent(RewardData reward) => reward.Value > 0 || reward.RewardType is RewardType.Picture or RewardType.LevelProgress or RewardType.NoAds;

    static string GetRewardName(RewardData reward) => reward.RewardType switch
    {
        RewardType.Life => "lives",
        RewardType.Money => "coins",
        RewardType.Hint => "hints",
        RewardType.LevelProgress => JsonConvert.DeserializeObject<RewardLevelProgressData>(reward.RewardId ?? "") is { } progress
            ? (string.IsNullOrEmpty(progress.MonthlyLevels) ? "" : "progress_monthly, ")
                + (progress.EndlessAddLevels != 0 || progress.EndlessSetLevel >= 1 ? "progress_default" : "")
            : throw new InvalidDataException("It tells of no progress."),
        var other => other.ToString().ToLowerInvariant(),
    };
}

public sealed class InAppCodesInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<InAppCodesConfig>();
        Container.Bind<ServerUtils>();
        Container.Bind<PromoCodes>();
        Container.BindAll<ProgressTransfer>();
    }
}
