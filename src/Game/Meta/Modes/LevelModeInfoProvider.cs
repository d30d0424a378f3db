/*
 * Hands out one info object per mode, created on first request and kept as long as this provider,
 * so an info must read changing data itself.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Meta;

public sealed class LevelModeInfoProvider(Container container, LevelModes modes, LevelModeProvider levelModeProvider) : ILevelModeInfoProvider
{
    readonly Dictionary<ELevelMode, ILevelModeInfo> m_levelModeInfoDictionary = [];

    public ILevelModeInfo GetCurrentLevelModeInfo() => GetLevelModeInfo(levelModeProvider.GetCurrentLevelMode());

    public ILevelModeInfo GetLevelModeInfo(ELevelMode levelMode)
    {
        if (!m_levelModeInfoDictionary.TryGetValue(levelMode, out var info)) m_levelModeInfoDictionary[levelMode] = info = Create(levelMode);
        return info;
    }

    /// <summary>
    /// The default serves modes without an Info factory, and also a factory that returns null.
    /// </summary>
    ILevelModeInfo Create(ELevelMode levelMode) => modes[levelMode].Info?.Invoke(container) ?? container.Create<DefaultLevelModeInfo>();
}
