using R3;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Events.Solitaire;

public static class SolitaireConstants
{
    /// <summary>The tag of a level that is played with cards. Its parameter is the deck.</summary>
    public const string CardsTag = "cards";

    public const string VideoCooldownId = "rewards_video_cooldown";

    /// <summary>What reports call the lessons of the event.</summary>
    public const string TutorialDetails = "SolitaireEvent";
}

static class SignalSubscriptions
{
    /// <summary>A subscription that can be kept, and ended, with those to reactive values.</summary>
    public static IDisposable Listen<T>(this SignalBus signals, Action<T> listener)
    {
        signals.Subscribe(listener);
        return R3.Disposable.Create(() => signals.Unsubscribe(listener));
    }
}
