using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;

namespace Zarnock.Game.Screens;

/// <summary>The moment at which a level shows what is special about it.</summary>
public sealed record GamePanelActivationData(
    ELevelPreviewTrigger ShowTrigger, BaseLevelData LevelData, BaseFieldController FieldController, FieldCounterController CounterController);

public interface IGamePanelActivationElementsContainer
{
    void RegisterElement(IGamePanelActivationElement element);
    void UnRegisterElement(IGamePanelActivationElement element);
    Task ShowElements(GamePanelActivationData data);
}

/// <summary>Plays the presentations that are due, one after another. Where several say the same, the more important one speaks for the others.</summary>
public sealed class GamePanelActivationElementsContainer : IGamePanelActivationElementsContainer
{
    /// <summary>Who speaks for whom, by the names of their classes.</summary>
    static readonly Dictionary<string, string[]> s_excluded = new()
    {
        ["ComplexLevelPreviewActivationElement"] = ["LevelAnnouncerActivationElement"],
        ["MasterMindGamePanelActivationElement"] =
        [
            "ComplexLevelPreviewActivationElement", "CellBombPreviewActivationElement", "CellFogPreviewActivationElement",
            "WordCurtainPreviewActivationElement",
        ],
        ["CipherSheetActivationElement"] = ["LevelAnnouncerActivationElement"],
        ["AlbumPackPreviewActivationElement"] =
        [
            "LevelAnnouncerActivationElement", "CellBombPreviewActivationElement", "ComplexLevelPreviewActivationElement",
            "CellFogPreviewActivationElement", "WordCurtainPreviewActivationElement",
        ],
    };

    readonly List<IGamePanelActivationElement> m_elements = [];

    public void RegisterElement(IGamePanelActivationElement element)
    {
        if (!m_elements.Contains(element)) m_elements.Add(element);
    }

    public void UnRegisterElement(IGamePanelActivationElement element) => m_elements.Remove(element);

    public async Task ShowElements(GamePanelActivationData data)
    {
        foreach (var element in Choose(m_elements.FindAll(element => element.CanShow(data))))
        {
            // The player may have left while the one before played.
            if (LevelDataProvider.CurrentData != data.LevelData) return;
            await element.ShowElement(data);
        }
    }

    static List<IGamePanelActivationElement> Choose(List<IGamePanelActivationElement> wanting)
    {
        var chosen = wanting.OrderBy(element => element.ActivationOrder).ToList();
        // One that is excluded itself still speaks for those that it excludes.
        foreach (var element in chosen.ToArray())
            foreach (var name in s_excluded.GetValueOrDefault(element.GetType().Name, []))
                if (chosen.Find(other => other.GetType().Name == name) is { } excluded) chosen.Remove(excluded);
        return chosen;
    }
}
