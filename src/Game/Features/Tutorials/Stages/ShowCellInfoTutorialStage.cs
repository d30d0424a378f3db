using Zarnock.Game.App;
using Zarnock.Game.Board;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Marks a cell, and tells its number and its letter.</summary>
public sealed class ShowCellInfoTutorialStage : ShowDialogTutorialStage
{
    /// <summary>A term with places for the number and the letter.</summary>
    internal string m_messageTextFormat = "";
    internal int m_cellIndex;

    public ShowCellInfoTutorialStage() => m_waitForClick = true;

    protected override string? GetMessageText() => FindCell(m_cellIndex) is { } cell ? Describe(m_messageTextFormat, cell) : null;

    protected override void Begin()
    {
        if (m_isShow && FindCell(m_cellIndex) is { } cell)
        {
            cell.SetActiveTutorialBar(true);
            OnLeave(() => cell.SetActiveTutorialBar(false));
        }
        base.Begin();
    }

    internal static string Describe(string format, CellController cell) =>
        Terms.Translate(format, cell.Data.EncryptedSymbolData?.Index, cell.Data.SymbolData.CurrentValue.ToUpperInvariant());
}
