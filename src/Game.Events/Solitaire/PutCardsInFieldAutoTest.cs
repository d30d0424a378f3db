/*
 * Plays a card level to its end without a player. RunTest finds the deck and the field in the
 * scene, then has SolveCards use up the hand and the deck once for each stage. For each card,
 * SolveCards gets a cell from FindCardForBomb while a bomb is active and from FindCell otherwise,
 * selects it and lets PutCardInField click the card. RunTest must set m_deck and m_field before
 * the other methods run. A missing cell or a failed selection ends the test.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Lays all cards of a level where they belong, stage by stage. A bomb that counts comes first.</summary>
public sealed class PutCardsInFieldAutoTest(SignalBus signalBus) : BaseCardsAutoTest
{
    SolitaireDeckController m_deck = null!;
    BaseFieldController m_field = null!;

    /// <summary>
    /// Read anew at each use, so that it follows the controller when its model is replaced.
    /// </summary>
    SolitaireCardsHandModel Hand => m_deck.HandController.Model;
    bool HasDeck => m_deck.StackController.GetCardsCount() > 0;

    public override async Task<bool> RunTest(CancellationToken token)
    {
        if (Scene.FindFirst<SolitaireDeckController>() is not { IsInitialized: true } deck || Scene.FindFirst<BaseFieldController>() is not { } field)
            return Fail("Не нашли необходимых компонентов на сцене");
        (m_deck, m_field) = (deck, field);
        // The loop has one flag for all rounds, which the lambda captures, so it must be cleared
        // before each stage.
        for (var isStageShown = false; ; isStageShown = false)
        {
            // Listening starts before the cards are laid: the next stage may start before the wait
            // below is reached, and a signal missed would leave that wait without an end.
            using var listening = signalBus.Listen<SubLevelStartedSignal>(_ => isStageShown = true);
            if (!await SolveCards(token)) return false;
            await Wait.Seconds(1, token);
            // With a maximum of 3, an index of 2 waits for another stage and an index of 3 ends
            // the test.
            if (field.LevelData?.GetCurrentLevelVariant() is not { } variant || !variant.IsComplexLevel() || variant.CurrentSubLevelIndex >= variant.MaxSubLevelsCount) break;
            await Wait.Until(() => isStageShown, token);
        }
        SendLog("(success) Уровень успешно пройден");
        return true;
    }

    async Task<bool> SolveCards(CancellationToken token)
    {
        SendLog("(attempt) Пробуем поставить карты на поле");
        // Keeps the model the stage began with. Once another has taken its place, a filled deck no
        // longer prolongs this stage.
        for (var hand = Hand; !hand.IsHandEmpty() || hand == Hand && HasDeck;)
        {
            // The hand and the field are read when the deck is at rest, not in the middle of a
            // move.
            await Wait.Until(() => !m_deck.IsBusy, token);
            var bomb = m_field.GetCellControllers().Find(cell => !cell.IsCompleted() && cell.BombView?.BombData.BombState == BombState.Active);
            if (await (bomb is null ? FindCell(token) : FindCardForBomb(bomb, token)) is not { } cell) return false;
            var symbol = cell.Data.SymbolData.ResultValue;
            if (!await TrySelect(m_field, cell, token)) return Fail($"Не смогли выбрать ячейку для символа {symbol}");
            await PutCardInField(symbol, token);
            if (UIManager.TryGetPanel<TutorialPanel>() is { } lesson) InputWithSimulateModule.ClickAt(UiScreen.ToScreen(lesson.Rect.Middle()));
        }
        SendLog("(success) Все карты выставлены");
        return true;
    }

    async Task<CellController?> FindCell(CancellationToken token)
    {
        SendLog("(attempt) Пробуем выбрать ячейку под карты в руке");
        while (true)
        {
            // The order of the top cards decides: the first with a free cell wins, and the rest
            // are not looked up.
            if (Hand.TopCards.Select(card => FindFreeCell(m_field, card.Symbol)).FirstOrDefault(cell => cell is not null) is { } cell)
            {
                SendLog($"(success) Нашли подходящую карту с символом {cell.Data.SymbolData.ResultValue}. Пробуем выбрать ячейку на поле с этим символом");
                return cell;
            }
            if (!HasDeck) break;
            SendLog("(attempt) Не нашли карту в руке, которая могла бы подойти для текущего состояния поля.");
            await TryFillHandFromStack(m_deck, token);
        }
        SendError("Не нашли нужную ячейку, чтобы поставить в нее текущие карты");
        return null;
    }

    /// <summary>Dealing anew keeps the order of the cards: after one whole round, the card is not to be had.</summary>
    async Task<CellController?> FindCardForBomb(CellController bomb, CancellationToken token)
    {
        var symbol = bomb.Data.SymbolData.ResultValue;
        SendLog($"(attempt) Обнаружили активную бомбу на поле с символом {symbol}, ищем карту в руке для решения бомбы.");
        // Counts the deals asked for with an empty deck. The first passes, as 0 is not above 0;
        // the second finds 1 and gives up. Deals from a filled deck are not counted.
        for (var resets = 0; Hand.FindSlot(symbol) < 0;)
        {
            SendLog("(attempt) Не нашли подходящую карту c символом для активной бомбы. Пробуем набрать карты из колоды");
            if (!HasDeck && resets++ > 0 || !await TryFillHandFromStack(m_deck, token))
            {
                SendError("Не смогли набрать карты из колоды, а на поле есть активная бомба. Невозможно пройти уровень");
                return null;
            }
            SendLog("(attempt) Набрали карты из руки снова пробуем найти карту для активной бомбы");
        }
        SendLog($"(attempt) Нашли подходящую карту c символом {symbol} для активной бомбы. Пробуем выбрать ячейку на поле с этим символом");
        return bomb;
    }

    async Task PutCardInField(string symbol, CancellationToken token)
    {
        SendLog($"(attempt) Пробуем поставить найденную карту с буквой {symbol} на поле");
        // Counted before the click, while the card is still in the hand. The last card gets 1.5
        // seconds to settle, the others 0.1.
        var isLast = Hand.GetCardsCount() < 2;
        m_deck.HandController.View.EventSlotClicked.Execute(Hand.FindSlot(symbol));
        await Wait.Seconds(isLast ? 1.5 : 0.1, token);
        SendLog($"(success) Поставили карту с буквой {symbol} на поле");
    }
}
