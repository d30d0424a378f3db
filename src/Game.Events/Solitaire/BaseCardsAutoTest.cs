using R3;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Board;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>A step of automatic play at the card table.</summary>
public abstract class BaseCardsAutoTest : BaseAutoTest
{
    /// <summary>The first that can take a letter.</summary>
    protected static CellController? FindFreeCell(BaseFieldController field, string symbol) =>
        field.GetCellControllers().Find(cell => cell.Data.SymbolData.ResultValue == symbol && !cell.IsCompleted() && !cell.HasLockerOnCell());

    protected static async Task<bool> TrySelect(BaseFieldController field, CellController cell, CancellationToken token)
    {
        cell.EmulationClick();
        await Wait.Seconds(0.1, token);
        return field.PrimarySelectedCell == cell;
    }

    /// <summary>Draws, or has the hand dealt anew when the deck is empty.</summary>
    protected async Task<bool> TryFillHandFromStack(SolitaireDeckController deck, CancellationToken token)
    {
        SendLog("(attempt) Пробуем заполнить руку картами из колоды.");
        var hasDeck = deck.StackController.GetCardsCount() > 0;
        if (!hasDeck && deck.HandController.Model.IsHandEmpty()) return false;
        deck.StackController.View.EventStackClicked.Execute(Unit.Default);
        await Wait.Seconds(hasDeck ? 1.5 : 2.5, token);
        SendLog(hasDeck ? "(success) Достали карты из колоды и положили в руку." : "(success) Сбросили колоду и раздали карты в руку.");
        return true;
    }
}
