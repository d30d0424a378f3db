using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events.Duels;

/// <summary>Fills the sky behind the towers, however many they are, with its tiles in turn.</summary>
public sealed class DuelTowersTilesSpawnerWidget : UiComponent
{
    internal Func<Node>[] m_tilesList = [];

    public void Spawn(float height)
    {
        for (var (i, filled) = (0, 0f); filled < height && m_tilesList.Length > 0; i++)
        {
            var tile = m_tilesList[i % m_tilesList.Length]();
            tile.Rect!.AnchoredPosition = tile.Rect.AnchoredPosition with { Y = filled };
            Node.Add(tile);
            filled += Math.Max(tile.Rect.SizeDelta.Y, 100);
        }
    }
}
