namespace Zarnock.Game.Save;

/// <summary>A change of the player's saves that is ordered from outside, and made once.</summary>
public sealed class SaveCommandData
{
    public string Id { get; set; } = "";
    public List<SaveCommandRule> Rules { get; set; } = [];
}
