using Zarnock.Engine;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Play;

/// <summary>Keeps what is saved of the running level up to date.</summary>
[Unfinished("everything but its names")]
public abstract class BaseSaveController
{
    public virtual void Initialize(BaseLevelData levelData) { }
    public virtual void DeInitialize() { }
    public SaveLevelData GetCurrentSave() => new();
    public SaveLevelData? GetCurrentSave(string levelId) => null;
    public virtual void SaveAll() { }
    public virtual bool CanSaveLevel() => true;
}
