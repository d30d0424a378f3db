using Zarnock.Game.Levels;
using Zarnock.Game.Play;

namespace Zarnock.Game.Board;

public interface IFieldMechanicsController
{
    Task GenerateMechanics(BaseLevelData levelData, BaseFieldController fieldController);
    void DeInitialize();
}

/// <summary>
/// Brings the level's mechanics onto its board. They begin to listen in the order in which their tags first appear, and so react to moves in
/// that order; they are put on the board by their priority.
/// </summary>
public sealed class FieldMechanicsController(FieldMechanicsFactory fieldMechanicsFactory) : IFieldMechanicsController
{
    List<IFieldMechanicGenerator> m_currentMechanicsList = [];

    public async Task GenerateMechanics(BaseLevelData levelData, BaseFieldController fieldController)
    {
        // Groups come in the order of their first tag.
        foreach (var tags in (levelData.GetCurrentLevelVariant()?.GetTagDataList() ?? []).GroupBy(static tag => tag.Tag, StringComparer.Ordinal))
        {
            if (fieldMechanicsFactory.Create(tags.Key) is not { } generator) continue;
            m_currentMechanicsList.Add(generator);
            generator.Initialize(fieldController, [.. tags]);
        }
        m_currentMechanicsList = [.. m_currentMechanicsList.OrderBy(static generator => generator.Priority)];
        foreach (var generator in m_currentMechanicsList.ToArray()) await generator.GenerateMechanics();
    }

    public void DeInitialize()
    {
        foreach (var generator in m_currentMechanicsList) generator.DeInitialize();
        m_currentMechanicsList.Clear();
    }
}
