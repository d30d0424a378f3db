using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Levels;

/// <summary>The node of a level. Those of the campaign are panels, and need none.</summary>
public class RemoteLevelInfo : Component
{
    public BaseLevelData? LevelData { get; private set; }

    public virtual void Initialize(BaseLevelData? levelData = null) => LevelData = levelData;
    public virtual void DeInitialize() => LevelData = null;
}

/// <summary>Shows fetched levels. There is nothing to load: what there is to tell the caller is told at once.</summary>
public sealed class RemoteLevelLoader : Component, ILevelLoader
{
    internal RemoteLevelInfo? m_levelObject;

    public string? CurrentLevelId { get; private set; }
    public bool IsLevelShowed { get; private set; }

    public void Load(string? levelId = null, Action? callback = null) => callback?.Invoke();
    public void Show(string? levelId = null, Action? callback = null, bool reshow = false) => callback?.Invoke();

    public void ShowLevel(BaseLevelData levelData, bool reshow = false, Action? callback = null)
    {
        if (reshow || !IsLevelShowed || levelData.GetLevelId() != CurrentLevelId)
        {
            if (IsLevelShowed) TryHideCurrentLevel();
            SetActive(true);
            m_levelObject?.Initialize(levelData);
            (CurrentLevelId, IsLevelShowed) = (levelData.GetLevelId(), true);
        }
        callback?.Invoke();
    }

    public bool TryHideCurrentLevel()
    {
        m_levelObject?.DeInitialize();
        SetActive(false);
        (CurrentLevelId, IsLevelShowed) = (null, false);
        return true;
    }

    void SetActive(bool isActive)
    {
        if (m_levelObject is not null) m_levelObject.Node.ActiveSelf = isActive;
    }
}
