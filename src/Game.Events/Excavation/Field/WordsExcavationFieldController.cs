using System.Numerics;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Effects;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Excavation;

/// <summary>One grid. A tap is paid, saved and counted at once; what is seen of it follows, while the screen takes no other.</summary>
public sealed class WordsExcavationFieldController : UIWidget
{
    [Wired] internal WordsExcavationFieldView m_fieldView = null!;
    [Wired] internal WordsExcavationPickView m_pickView = null!;

    /// <summary>Tells that the pickaxes have run out.</summary>
    [Wired] internal InfoPopupWidget m_infoPopupWidget = null!;

    readonly Dictionary<Coordinate, WordsExcavationFieldCellController> m_cells = [];
    readonly List<EffectComponent> m_activeEffects = [];
    readonly ReactiveProperty<bool> m_isFieldInitialized = new();
    readonly Subject<Unit> m_fieldCompleted = new();
    readonly Subject<Coordinate> m_cellHit = new();
    WordsExcavationFieldData m_stage = new();
    CancellationTokenSource m_animations = new();
    bool m_takesHits;

    /// <summary>What was found has flown to its counter. The player digs on meanwhile.</summary>
    public Task BonusesShown { get; private set; } = Task.CompletedTask;

    [Inject] WordsExcavationDataModel Model { get; set; } = null!;
    [Inject] WordsExcavationRemoteDataProvider RemoteData { get; set; } = null!;
    [Inject] WordsExcavationLocalDataProvider LocalData { get; set; } = null!;
    [Inject] IEffectsModule Effects { get; set; } = null!;
    [Inject] IAudioManager Audio { get; set; } = null!;
    [Inject] AnalyticsProvider Analytics { get; set; } = null!;
    [Inject] IRaycastBlockerService Blocker { get; set; } = null!;

    public WordsExcavationFieldView View => m_fieldView;
    public ReadOnlyReactiveProperty<bool> IsFieldInitialized => m_isFieldInitialized;
    public Observable<Unit> EventFieldCompleted => m_fieldCompleted;

    /// <summary>Comes for each hit that was paid, before anything is seen of it.</summary>
    public Observable<Coordinate> EventCellHit => m_cellHit;

    /// <summary>Readies it for the blocks of a stage.</summary>
    public void Begin(WordsExcavationFieldData stage, Vector2 backSize)
    {
        m_stage = stage;
        m_fieldView.SetBackSize(backSize);
    }

    public void AddCell(Coordinate place, WordsExcavationFieldCellController cell)
    {
        if (m_cells.TryAdd(place, cell)) LifeTimeDisposables.Add(cell.EventButtonClick.Subscribe(_ => OnCellClicked(place, cell)));
        else WordsExcavationLogger.Crash($"Can't add cell with coordinates {place.X}, {place.Y} because it already exists in the dictionary");
    }

    public WordsExcavationFieldCellController? GetCell(Coordinate place)
    {
        if (!m_cells.TryGetValue(place, out var cell)) WordsExcavationLogger.Crash($"Can't find cell with coordinates {place.X}, {place.Y}");
        return cell;
    }

    /// <summary>The first that can still be hit.</summary>
    public WordsExcavationFieldCellController? FindBlock() => m_cells.Values.FirstOrDefault(cell => cell.Data.Strength > 0);

    /// <summary>The first block that still hides a letter.</summary>
    public WordsExcavationFieldCellController? FindBuriedLetter() => m_cells.Values.FirstOrDefault(cell => cell is { HasLetter: true, Data.Strength: > 0 });

    public void SetWordOpenedInstant(int wordIndex)
    {
        Model.MarkWordAsCompleted(wordIndex);
        var (cells, color) = (CellsOf(wordIndex), LocalData.GetWordColor(wordIndex));
        foreach (var cell in cells) cell.SetFillBackgroundInstant(color);
        m_fieldView.AddLine(cells.Select(cell => cell.Position), color).EndRatio = 1;
    }

    /// <summary>Stops all that moves. What was hit stays hit.</summary>
    public void Clear()
    {
        m_takesHits = false;
        m_animations.Cancel();
        // What will not be seen to arrive has arrived.
        Model.UnseenCount = 0;
        foreach (var effect in m_activeEffects.ToArray().Where(effect => !effect.IsDestroyed)) effect.Stop();
        m_pickView.Clear();
    }

    protected override void InternalInitialization() => (m_animations, BonusesShown, m_takesHits, m_isFieldInitialized.Value) = (new(), Task.CompletedTask, true, true);

    protected override void InternalDeinitialization()
    {
        Clear();
        m_isFieldInitialized.Value = false;
        foreach (var cell in m_cells.Values) cell.Dispose();
        m_cells.Clear();
        m_fieldView.Clear();
    }

    void OnCellClicked(Coordinate place, WordsExcavationFieldCellController cell)
    {
        // By what is saved, not by what is seen: the keys can press a block again while the pick is still in the air.
        if (!m_takesHits || Model.GetCellStrength(place) is not (> 0 and var strength)) return;
        var cost = RemoteData.GetCurrentEventData()?.HitCellCost ?? 0;
        if (!Model.TrySpendCurrency(cost))
        {
            m_infoPopupWidget.Show();
            return;
        }
        Model.SetCellStrength(place, --strength);
        Model.IncreaseHitsCount(cost);
        if (strength == 0) cell.GrantBonus();
        m_cellHit.OnNext(place);
        Analytics.SendGameSpendItemEvent("event_currency", "pickaxe", 1, cell.Kind, includeInGameParameters: false);
        Blocker.BlockDuring(PlayHit(cell, opens: strength == 0, m_animations.Token)).Forget();
        if (InputState.Current.PressWentDown) ChooseAgain(cell, m_animations.Token).Forget();
        TryOpenWords();
    }

    /// <summary>The keys lose what is covered while it is hit. They dig on from there.</summary>
    async Task ChooseAgain(WordsExcavationFieldCellController cell, CancellationToken token)
    {
        await Wait.Until(() => !Blocker.IsBlocking, token);
        if (EventSystem.Current is { SelectedNode: null } && cell.Button.IsWithinReach()) cell.Button.Select();
    }

    async Task PlayHit(WordsExcavationFieldCellController cell, bool opens, CancellationToken token)
    {
        await m_pickView.PlayDiggingAnimation(cell.Node.Position, token);
        if (opens && cell.HasLetter) Audio.PlaySound("right").Forget();
        var id = opens ? WordsExcavationConstants.Effects.Broken : WordsExcavationConstants.Effects.Damaged;
        if (Effects.ShowEffect(id, cell.Node.Position, inUI: true) is { } effect)
        {
            m_activeEffects.Add(effect);
            effect.Despawned += ended => m_activeEffects.Remove(ended);
        }
        await cell.HitCellAsync(1, token);
        if (opens) BonusesShown = ShowBonus(BonusesShown, cell, token);
    }

    /// <summary>One after the other: they have one counter.</summary>
    static async Task ShowBonus(Task earlier, WordsExcavationFieldCellController cell, CancellationToken token)
    {
        await earlier;
        await cell.ShowBonus(token);
    }

    void TryOpenWords()
    {
        foreach (var (index, word) in m_stage.WordsCoordinates.Index())
        {
            if (Model.IsWordCompleted(index) || !Model.IsWordOpened(word)) continue;
            Model.MarkWordAsCompleted(index);
            Blocker.BlockDuring(PlayConnectCharactersAnimation(index, m_animations.Token)).Forget();
        }
        if (!m_stage.WordsCoordinates.TrueForAll(Model.IsWordOpened)) return;
        // From here on, what is saved belongs to the next stage.
        m_takesHits = false;
        m_fieldCompleted.OnNext(default);
    }

    async Task PlayConnectCharactersAnimation(int wordIndex, CancellationToken token)
    {
        var (cells, color, step) = (CellsOf(wordIndex), LocalData.GetWordColor(wordIndex), LocalData.Data.FillCharactersAnimationDelay);
        await Wait.Seconds(LocalData.Data.FillWordAnimationDelay, token);
        Audio.PlaySound("word").Forget();
        var line = m_fieldView.AddLine(cells.Select(cell => cell.Position), color);
        var filling = new Sequence(m_fieldView).Append(Tween.FromTo(0f, 1f, step * Math.Max(cells.Count - 1, 1), share => line.EndRatio = share));
        foreach (var (i, cell) in cells.Index()) _ = filling.Join(Tween.After(step * i, () => cell.PlayFillBackgroundAnimation(color)));
        await filling.WaitAsync(token);
    }

    List<WordsExcavationFieldCellController> CellsOf(int wordIndex) =>
        [.. m_stage.WordsCoordinates[wordIndex].CharactersCoordinates.Select(GetCell).OfType<WordsExcavationFieldCellController>()];
}
