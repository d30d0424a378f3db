namespace Zarnock.Game.Events.Shared;

/// <summary>What the player is called on all lists of places.</summary>
public interface IContestantName
{
    string Current { get; }

    /// <summary>Gives them one if they have none.</summary>
    string GetOrCreateUsername();

    void SetUsername(string name);
}
