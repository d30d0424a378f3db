using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Board;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events;

/// <summary>Lays the tokens of an event on cells that are still to be solved, and the same again when a level is gone on with.</summary>
public abstract class BaseCurrencyGenerator
{
    readonly List<CellEventCurrencyWidget> m_spawnedWidgets = [];
    SymbolsConfig? m_symbolsConfig;

    /// <summary>The cells on which tokens lay when the level was left. Those of another event may still have to come back.</summary>
    HashSet<int> m_kept = [];

    [Inject] EventPanelShowProcessor Templates { get; set; } = null!;
    [Inject] PoolManager PoolManager { get; set; } = null!;
    [Inject] SaveLevelsController SaveLevelsController { get; set; } = null!;

    public bool HasCurrency => m_spawnedWidgets.Count > 0;

    protected string EventName { get; private set; } = "";

    public void TryRestoreCurrency(BaseLevelData levelData, string eventName, BaseFieldController field)
    {
        (EventName, m_symbolsConfig) = (eventName, field.GetSymbolsConfig());
        var cells = SaveLevelsController.GetSaveLevelData(levelData.GetLevelId())?.OriginalText ?? [];
        var saved = cells.FindAll(cell => cell.EventCurrencyData?.EventName == eventName);
        m_kept = [.. cells.Where(static cell => cell.EventCurrencyData is not null).Select(static cell => cell.Index)];
        // The second is a level that was begun before the event.
        if (cells.Count == 0 || saved.Count == 0 && GetClaimedCurrency(eventName, levelData.GetLevelId()) == 0)
        {
            GenerateCurrency(field.GetWordsControllers());
            return;
        }
        foreach (var token in saved)
            if (field.GetCellControllers().Find(cell => cell.Data.Index == token.Index) is { } cell) SpawnCurrency(token.EventCurrencyData!, cell);
    }

    /// <summary>One more token, which is not seen until it is revealed.</summary>
    public void SpawnCurrencyOnCell(string eventName, CellController cell) =>
        SpawnCurrency(new() { EventName = eventName, Count = 1 }, cell)?.Node.ActiveSelf = false;

    /// <summary>False for a token that somebody else laid.</summary>
    public bool RemoveCurrency(CellEventCurrencyWidget widget)
    {
        if (!m_spawnedWidgets.Remove(widget)) return false;
        widget.Dispose();
        return true;
    }

    public void Despawn()
    {
        foreach (var widget in m_spawnedWidgets) widget.Dispose();
        m_spawnedWidgets.Clear();
    }

    public static int GetFreeCellsCount(IEnumerable<WordController> words) => words.Sum(word => GetFreeCells(word).Count);

    protected abstract int GetCurrencyPerLevelCount(int freeCellsCount);
    protected abstract int GetClaimedCurrency(string eventName, string levelId);

    /// <summary>No word gets a second token before each has one.</summary>
    protected virtual void GenerateCurrency(List<WordController> words)
    {
        var places = words.ConvertAll(word => GetFreeCells(word).FindAll(cell => !m_kept.Contains(cell.Data.Index)));
        RandomSource.Shared.Shuffle(places);
        places.ForEach(RandomSource.Shared.Shuffle);
        var inTurn = places.SelectMany(cells => cells.Index()).OrderBy(place => place.Index).Select(place => place.Item).ToList();
        foreach (var cell in inTurn.Take(GetCurrencyPerLevelCount(inTurn.Count))) SpawnCurrency(new() { EventName = EventName, Count = 1 }, cell);
    }

    internal static List<CellController> GetFreeCells(WordController word) => word.WordBlocker is not null || !word.CanGenerateEventCurrency()
        ? []
        : word.Cells.FindAll(cell => !cell.IsCompleted() && !cell.HasLockerOnCell() && cell is { EventCurrency: null, BombView: null, IsLongWordCell: false });

    CellEventCurrencyWidget? SpawnCurrency(EventCurrencyData data, CellController cell)
    {
        if (Templates.GetTemplate<CellEventCurrencyWidget>(data.EventName, EEventResourcesType.EventCurrency) is not { } template) return null;
        var widget = PoolManager.Spawn(template);
        m_spawnedWidgets.Add(widget);
        widget.Init(data);
        cell.InitEventCurrency(widget);
        if (m_symbolsConfig is not null) widget.UpdateSize(m_symbolsConfig);
        return widget;
    }
}
