using System.Numerics;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Events;

namespace Zarnock.Game.Features.Tutorials;

// All of these speak of the first cell that passes their filter: one with a token of an event, unless a step about blots says otherwise.

public sealed class CheckEventCurrencyExistTutorialStage : BaseCheckMechanicsExistTutorialStage
{
    protected override bool IsMechanicsExist() => Cells.Exists(static cell => cell.EventCurrency is not null);
}

public class FadeEventCurrencyCellStage : FadeTutorialStage
{
    /// <summary>The token stands out of its cell.</summary>
    internal Vector3 m_centerOffset;

    protected virtual bool FilterCells(CellController cell) => cell.EventCurrency is not null;

    protected override bool AddFades() => AddFades([Cells.Find(FilterCells)], isClipped: false, m_centerOffset);
}

public class FadeEventKeyboardKeyTutorialStage : FadeKeyTutorialStage
{
    protected override string? Letter => AnswerOf(Cells.Find(FilterCells));

    protected virtual bool FilterCells(CellController cell) => cell.EventCurrency is not null;
}

public class SelectEventCurrencyCellState : GuidedCellTutorialStage
{
    protected virtual bool FilterCells(CellController cell) => cell.EventCurrency is not null;

    protected override CellController? FindTarget() => Cells.Find(FilterCells);
}

public class SelectEventCurrencyButtonKeyState : GuidedKeyTutorialStage
{
    protected override string? Letter => AnswerIfSelected(Cells.Find(FilterCells));

    protected virtual bool FilterCells(CellController cell) => cell.EventCurrency is not null;
}

/// <summary>Says what the event says of its own tokens. Those of several events may lie on a board.</summary>
public sealed class ShowEventRulesTutorialStage : ShowDialogTutorialStage
{
    protected override string? GetMessageText() => Cells.Find(static cell => cell.EventCurrency is not null)?.EventCurrency is { } token
        && Container.Resolve<EventsModuleDataProvider>().GetLocalizationKey(token.EventName, "rules_key") is { Length: > 0 } term ? Terms.Translate(term) : null;
}

/// <summary>Its message has a place for the cell's letter.</summary>
public sealed class ShowEventCurrencyDialogTutorialStage : ShowDialogTutorialStage
{
    protected override string? GetMessageText() =>
        AnswerOf(Cells.Find(static cell => cell.EventCurrency is not null)) is { } letter ? Terms.Translate(m_message, letter.ToUpperInvariant()) : null;
}

/// <summary>Lights all blots.</summary>
public sealed class FadeDynamicCipherBlockerCellStage : FadeEventCurrencyCellStage
{
    protected override bool FilterCells(CellController cell) => cell.HasDynamicCipherBlocker;

    protected override bool AddFades() => AddFades(Cells.FindAll(FilterCells));
}

public sealed class FadeDynamicCipherBlockersKeyboardKeyStage : FadeEventKeyboardKeyTutorialStage
{
    protected override bool FilterCells(CellController cell) => cell.HasDynamicCipherBlocker;
}

public sealed class SelectDynamicCipherBlockerCellState : SelectEventCurrencyCellState
{
    protected override bool FilterCells(CellController cell) => cell.HasDynamicCipherBlocker && !cell.IsCompleted();
}

public sealed class SelectDynamicCipherBlockerButtonKeyState : SelectEventCurrencyButtonKeyState
{
    protected override bool FilterCells(CellController cell) => cell.HasDynamicCipherBlocker;
}
