namespace Zarnock.Game.Ui.Popups;

/// <summary>Keeps popups waiting while something else has the player's attention, such as a lesson. Any number may be bound.</summary>
public interface IPopupHold
{
    bool IsHolding { get; }

    /// <summary>The same for those that tell of something new.</summary>
    bool IsHoldingNews => IsHolding;
}

/// <summary>Invites players to something that they don't know yet.</summary>
public interface INewsPanel;
