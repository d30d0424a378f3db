using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.Board;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events;

/// <summary>An event whose currency is there to be spent. It lays tokens of its own, and keeps what is claimed itself.</summary>
public interface IEventCurrencyWallet
{
    BaseCurrencyGenerator Generator { get; }

    int GetClaimedCurrencyAtLevelCount(string levelId);
    void AddClaimedCurrencyAtLevel(string levelId, int count);
    void ApplyClaimedCurrencyAtLevel(string levelId);
    void RemoveClaimedCurrencyAtLevel(string levelId);
}

/// <summary>Puts what events give onto the cells of a board, and keeps what the player takes until the level is over.</summary>
public sealed class EventCurrencyController(
    EventsStorageModel storage, LevelModeProvider levelModeProvider, EventsModuleDataProvider events, SignalBus signals,
    RegularEventCurrencyGenerator regularGenerator, IEventCurrencyWallet? wallet = null) : IInitializable
{
    readonly SerialDisposable m_moves = new();
    readonly BaseCurrencyGenerator[] m_generators = wallet is null ? [regularGenerator] : [wallet.Generator, regularGenerator];

    /// <summary>The board on which tokens may lie.</summary>
    BaseFieldController? m_field;

    /// <summary>What the last won level has brought, and for which event; its name is empty when none gives tokens.</summary>
    public (string EventName, int Count) LastWon { get; private set; } = ("", 0);

    public bool HasCurrency => Array.Exists(m_generators, static generator => generator.HasCurrency);

    public void Initialize()
    {
        signals.Subscribe<DebudCompleteLevelSignal>(OnDebudCompleteLevelSignal);
        signals.Subscribe<LevelCompletedSignal>(OnLevelCompleted);
    }

    /// <summary>The last step in building a board.</summary>
    public Task TryCreateCurrency(BaseLevelData levelData, BaseFieldController field)
    {
        DeInitialize();
        if (GenerateThematicCurrency(levelData, field) | GenerateRegularCurrency(levelData, field))
        {
            m_field = field;
            m_moves.Disposable = signals.Listen<BeforeLevelEndMoveSignal>(ProcessClaimEventCurrency);
            signals.TryFire(new EventCurrencyGeneratedSignal());
        }
        return Task.CompletedTask;
    }

    public void DeInitialize()
    {
        foreach (var generator in m_generators) generator.Despawn();
        m_moves.Disposable = null;
        m_field = null;
    }

    /// <summary>What the player has taken from a level for an event.</summary>
    public int GetClaimedCurrency(string eventName, string levelId) => events.GetEventCategory(eventName) == EEventCategory.ThematicForCurrency
        ? wallet?.GetClaimedCurrencyAtLevelCount(levelId) ?? 0
        : storage.Data.GetClaimedCurrency(eventName, levelId);

    public void ClaimCurrencyAtLevelByEventCategory(string levelId, string eventName, int count)
    {
        if (events.GetEventCategory(eventName) == EEventCategory.ThematicForCurrency)
        {
            wallet?.AddClaimedCurrencyAtLevel(levelId, count);
            return;
        }
        storage.Data.TryAddCurrency(levelId, eventName, count);
        storage.Save();
    }

    /// <summary>Gives the events what was taken from a level.</summary>
    public void AddCurrency(string levelId, int multiplier)
    {
        storage.Data.AddClaimedCurrency(levelId, multiplier);
        storage.Save();
    }

    /// <summary>Forgets what the player has taken from a level.</summary>
    public void ResetClaimedCurrency(string levelId)
    {
        wallet?.RemoveClaimedCurrencyAtLevel(levelId);
        if (storage.Data.ResetCurrency(levelId)) storage.Save();
    }

    void OnLevelCompleted(LevelCompletedSignal signal)
    {
        wallet?.ApplyClaimedCurrencyAtLevel(signal.LevelId);
        // What lay on the board of a level that was begun in time still counts, but nothing more is made of it.
        var eventName = events.GetRunningCurrencyEvent()?.EventName ?? "";
        var claimed = eventName.Length > 0 ? GetClaimedCurrency(eventName, signal.LevelId) : 0;
        var extra = claimed * (events.WinMultiplier - 1);
        if (extra > 0) ClaimCurrencyAtLevelByEventCategory(signal.LevelId, eventName, extra);
        LastWon = (eventName, claimed + extra);
        AddCurrency(signal.LevelId, multiplier: 1);
        if (LastWon.Count > 0) signals.TryFire(new EventCurrencyCollectedSignal(LastWon.Count));
    }

    bool GenerateThematicCurrency(BaseLevelData levelData, BaseFieldController field)
    {
        if (wallet is null || levelModeProvider.GetCurrentLevelMode() == ELevelMode.PictureClues) return false;
        if (events.GetEventByCategory(EEventCategory.ThematicForCurrency) is not { IsAllCurrencyCollected: false } data || data.IsEventExpired()) return false;
        wallet.Generator.TryRestoreCurrency(levelData, data.EventName, field);
        return true;
    }

    bool GenerateRegularCurrency(BaseLevelData levelData, BaseFieldController field)
    {
        if (!events.GetRegularCurrencyGeneratedModes().Contains(levelModeProvider.GetCurrentLevelMode())) return false;
        if (events.GetFirstCurrencyEvent() is not { } data) return false;
        regularGenerator.TryRestoreCurrency(levelData, data.EventName, field);
        return true;
    }

    void ProcessClaimEventCurrency(BeforeLevelEndMoveSignal signal)
    {
        if (signal.EndMoveData.IsMistake) return;
        foreach (var cell in signal.EndMoveData.CellsInvolvedInThisMove)
            if (Claim(cell) is { } token) token.PlayCorrectAnimation(() => RemoveEventCurrency(token));
    }

    void OnDebudCompleteLevelSignal()
    {
        foreach (var cell in m_field?.GetCellControllers() ?? [])
            if (Claim(cell) is { } token) RemoveEventCurrency(token);
    }

    CellEventCurrencyWidget? Claim(CellController cell)
    {
        if (cell.EventCurrency is not { } token) return null;
        ClaimCurrencyAtLevelByEventCategory(m_field!.LevelId, token.EventName, token.CurrencyCount);
        cell.ClaimEventCurrency();
        return token;
    }

    void RemoveEventCurrency(CellEventCurrencyWidget token)
    {
        foreach (var generator in m_generators) generator.RemoveCurrency(token);
    }
}
