namespace Zarnock.Game.Flow;

/// <summary>Everyone bound as this hears of each level that is won.</summary>
public interface ILevelCompleteListener
{
    void OnLevelComplete(int levelNumber);
}
