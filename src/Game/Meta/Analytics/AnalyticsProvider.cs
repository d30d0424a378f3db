using Zarnock.Engine;

namespace Zarnock.Game.Meta;

/// <summary>Tells the analytics what happens in the game.</summary>
[Unfinished("The events of levels, items and offers; nothing is sent.")]
public sealed class AnalyticsProvider
{
    /// <param name="isCache">Nobody can be reached now: the event is kept for later.</param>
    public void SendServerContentEvent(string eventName, string bundleName, string contentType, string trigger, bool isCache) { }

    public void SendServerContentResponseEvent(
        string eventName, string bundleName, string contentType, string trigger, string result, string response, bool isCache) { }

    /// <param name="includeInGameParameters">Adds how the running level stands.</param>
    public void SendGameSpendItemEvent(string itemType, string itemId, int qty, string reason, bool includeInGameParameters) { }

    /// <summary>The player is offered a video.</summary>
    public void SendRewardedRequestEvent(string placement) { }

    public void SendOfferShowPopupEvent(string popupName, string type, string screenName, int payerSegment, string offers, bool isFail) { }

    public void SendGameResultScreenEvent(string state) { }

    /// <summary>What the player does on the screen of a lost level.</summary>
    public void SendFailScreenUiEvent(string action) { }

    /// <param name="isCache">True prepares the report, to be sent at the next start if nothing else comes of the defeat; false drops it.</param>
    public void CacheLevelFailedEvent(bool isCache) { }

    public void CacheLevelStageFailedEvent(bool isCache) { }

    public void SendFailLevelEvent(EAnalyticsFailState failState) { }

    public void SendLevelStageFailedEvent(EAnalyticsFailState failState) { }

    public void SendLevelExitEvent() { }
}

/// <summary>What became of a lost level.</summary>
public enum EAnalyticsFailState
{
    Restart = 0,
    Fail = 1,
    GiveUp = 2,
}
