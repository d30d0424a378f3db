/*
 * Keeps one cooldown for each id and finds it by id or by type of advertisement. The show methods
 * ask GetAdCooldown before anything is displayed, and End starts the one that Begin remembered.
 */
namespace Zarnock.Game.Services;

// The waits between advertisements.
public abstract partial class AbstractAdManager
{
    readonly Dictionary<string, AdCooldown> m_cooldowns = [];

    /// <summary>Begins when the advertisement on the screen is closed.</summary>
    AdCooldown? m_currentCooldown;

    public void AddCooldown(AbstractAdCooldownConfig config)
    {
        // An id that is already known keeps its cooldown and its settings, and isn't stopped.
        if (m_cooldowns.TryAdd(config.Id, new(config))) StopCooldown(config.Id);
    }

    /// <summary>
    /// Clearing means starting the wait anew, not ending it. An unknown id is passed over in
    /// silence.
    /// </summary>
    public void ClearCooldown(string cooldownId) => m_cooldowns.GetValueOrDefault(cooldownId)?.StartCooldown();

    public void ClearCooldowns(AdType adType) => GetCooldowns(adType).ForEach(cooldown => cooldown.StartCooldown());

    public void StopCooldown(string cooldownId)
    {
        if (m_cooldowns.TryGetValue(cooldownId, out var cooldown)) cooldown.StopCooldown();
        else Logger.LogWarning($"Can't find cooldown with id {cooldownId}");
    }

    public void StopCooldowns(AdType adType) => GetCooldowns(adType).ForEach(cooldown => cooldown.StopCooldown());

    /// <summary>
    /// An unknown id logs an error and counts as not completed.
    /// </summary>
    public bool IsCooldownCompleted(string cooldownId) => FindCooldown(cooldownId)?.CooldownCompleted == true;

    List<AdCooldown> GetCooldowns(AdType adType) => [.. m_cooldowns.Values.Where(cooldown => cooldown.Config.AdsType == adType)];

    AdCooldown? FindCooldown(string cooldownId)
    {
        if (!m_cooldowns.TryGetValue(cooldownId, out var cooldown)) Logger.LogError($"Can't find cooldown config with id {cooldownId}");
        return cooldown;
    }

    /// <summary>
    /// Without an id the type must have exactly one cooldown: none or several throw. With an id, an
    /// unknown one or one of another type is logged and gives null, which the caller has to handle.
    /// </summary>
    AdCooldown? GetAdCooldown(AdType adType, string? cooldownId)
    {
        if (cooldownId is null)
            return GetCooldowns(adType) switch
            {
                [var only] => only,
                [] => throw new InvalidOperationException($"Cooldown config with ad type {adType} not exist!"),
                _ => throw new InvalidOperationException("Unable to determine cooldown, specify param cooldownId"),
            };
        var cooldown = FindCooldown(cooldownId);
        if (cooldown is null || cooldown.Config.AdsType == adType) return cooldown;
        Logger.LogError($"Cooldown config with id {cooldownId} has wrong ad type");
        return null;
    }
}
