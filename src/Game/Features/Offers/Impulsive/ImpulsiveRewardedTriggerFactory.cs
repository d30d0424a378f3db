/*
 * Turns a trigger from the rules into a subscription to a signal or to the level timer. Create
 * adds the subscription to the caller's set, so clearing that set ends the listening, and calls
 * fire with a name for the reports. Whether an offer follows is for the caller to decide.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Play.Timer;

namespace Zarnock.Game.Features.Offers;

/// <summary>Listens for the moments of a level at which a bonus may be offered.</summary>
public sealed class ImpulsiveRewardedTriggerFactory(SignalBus signalBus, ILevelTimerController levelTimer)
{
    /// <param name="fire">Gets the name of the moment for the reports, each time it comes.</param>
    public void Create(ImpulsiveRewardedBonusTriggerData trigger, CompositeDisposable subscriptions, Action<string> fire)
    {
        switch (trigger.TriggerType)
        {
            case EImpulsiveRewardedBonusTriggerType.MadeMistake:
                // The mistake that reaches the maximum doesn't count: 2 of 3 fires, 3 of 3 does
                // not.
                On<LevelMistakeMadeSignal>("made_a_mistake", signal => signal.CurrentMistakesCount < signal.MaxMistakesCount);
                break;
            case EImpulsiveRewardedBonusTriggerType.SecondsAfterStart:
                // Fires on the exact second and not from then on. A trigger of 60 reports
                // "60_sec_after_start", and a timer that starts at 90 doesn't set it off.
                subscriptions.Add(levelTimer.CurrentLevelTimer.Where(seconds => seconds == trigger.Value).Subscribe(_ => fire($"{trigger.Value}_sec_after_start")));
                break;
            case EImpulsiveRewardedBonusTriggerType.UsedHint:
                On<HintSpendSignal>("used_a_hint");
                break;
            case EImpulsiveRewardedBonusTriggerType.UsedRevive:
                On<LevelReviveSignal>("used_a_revival");
                break;
            case EImpulsiveRewardedBonusTriggerType.CompleteRepeatedLetter:
                // A completed count of 1 is passed over; it takes at least 2.
                On<LetterRepeatCompletedSignal>("insert_last_repeated_letter", signal => signal.CompletedCharactersCount > 1);
                break;
            case EImpulsiveRewardedBonusTriggerType.ReturnToLevel:
                On<LevelReturnSignal>("return_to_level");
                break;
        }

        void On<T>(string name, Func<T, bool>? counts = null) => signalBus.Listen<T>(subscriptions, signal =>
        {
            // Without a filter the left side is null, which differs from false, so the signal
            // counts.
            if (counts?.Invoke(signal) != false) fire(name);
        });
    }
}
