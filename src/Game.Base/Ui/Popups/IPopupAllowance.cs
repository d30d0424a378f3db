namespace Zarnock.Game.Ui.Popups;

/// <summary>How much may come to the player unasked between two levels, whoever sends it.</summary>
public interface IPopupAllowance
{
    /// <summary>One more may come. What finds no room waits for the next level, or is dropped.</summary>
    bool HasRoom { get; }

    /// <summary>The same for an offer, which leaves the place to an event that has something to say.</summary>
    bool HasRoomForOffer { get; }

    /// <summary>Something has come.</summary>
    void Spend();
}

/// <summary>Has something that comes before the next level whatever else does, so that its place is kept. Any number may be bound.</summary>
public interface IPopupClaim
{
    bool IsClaiming { get; }
}
