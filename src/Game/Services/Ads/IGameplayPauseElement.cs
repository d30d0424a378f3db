namespace Zarnock.Game.Services;

/// <summary>Marks panels during which the time of a level stands still.</summary>
public interface IGameplayPauseElement;
