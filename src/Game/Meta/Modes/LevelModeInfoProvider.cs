using Zarnock.Engine;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Meta;

[Unfinished("Modes other than the endless one have no answers of their own.")]
public sealed class LevelModeInfoProvider(Container container, LevelModeProvider levelModeProvider) : ILevelModeInfoProvider
{
    readonly Dictionary<ELevelMode, ILevelModeInfo> m_levelModeInfoDictionary = [];

    public ILevelModeInfo GetCurrentLevelModeInfo() => GetLevelModeInfo(levelModeProvider.GetCurrentLevelMode());

    public ILevelModeInfo GetLevelModeInfo(ELevelMode levelMode)
    {
        if (!m_levelModeInfoDictionary.TryGetValue(levelMode, out var info)) m_levelModeInfoDictionary[levelMode] = info = Create(levelMode);
        return info;
    }

    ILevelModeInfo Create(ELevelMode levelMode) => levelMode switch
    {
        ELevelMode.Endless or ELevelMode.SolitaireEndless => container.Create<EndlessLevelModeInfo>(),
        _ => container.Create<DefaultLevelModeInfo>(),
    };
}
