/*
 * Works out the wait for the next gift from the saved time of the last claim and the cooldown in
 * the event's settings. Claiming and resetting both save a new time and then tick the timer by
 * hand, so that it follows at once.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>Counts down to the next gift of currency. It is ready when the timer has expired.</summary>
public sealed class ThematicForCurrencyFreeRewardController : EventTimerMechanic
{
    readonly TimeController m_timeController;
    readonly ThematicForCurrencySettingsProvider m_settings;
    readonly ThematicForCurrencyEventStorageModel m_storage;

    public ThematicForCurrencyFreeRewardController(ThematicForCurrencyLifetimeController lifetime, TimeController timeController,
        ThematicForCurrencySettingsProvider settings, ThematicForCurrencyEventStorageModel storage)
        : base(lifetime, timeController) => (m_timeController, m_settings, m_storage) = (timeController, settings, storage);

    long Now => m_timeController.CurrentTimestamp.CurrentValue;

    public void UpdateClaimRewardDateTime() => SetClaimDate(TimeExtensions.GetDateTimeFromTimestamp(Now));

    /// <summary>
    /// The Unix epoch plus any ordinary cooldown is long past, so the gift is ready immediately.
    /// </summary>
    public void ResetClaimRewardDateTime() => SetClaimDate(DateTime.UnixEpoch);

    /// <summary>
    /// Claimed at 12:00 with a cooldown of 240 minutes, it gives three hours at 13:00, zero at
    /// 16:00 and a negative span after that.
    /// </summary>
    protected override TimeSpan GetTimerValue(DateTime now) =>
        m_storage.FreeRewardClaimDate.AddMinutes(m_settings.GetThematicForCurrencyCustomData().FreeRewardCooldownMinutes) - now;

    void SetClaimDate(DateTime date)
    {
        m_storage.UpdateFreeRewardClaimDate(date);
        // Until the next second it could be taken twice.
        OnTimeTick(Now);
    }
}
