namespace Zarnock.Game.Ui.Popups;

/// <summary>Keeps popups waiting while something else has the player's attention, such as a lesson. Any number may be bound.</summary>
public interface IPopupHold
{
    bool IsHolding { get; }
}
