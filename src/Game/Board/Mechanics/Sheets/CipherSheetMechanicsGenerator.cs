using Zarnock.Game.Levels;
using Zarnock.Game.Play;

namespace Zarnock.Game.Board;

/// <summary>
/// Takes the given letters off the board and writes them, with their numbers, on sheets. <c>&lt;cipher_list l=eta,so&gt;</c> says which go on which
/// sheet; without that, those that were given most often come first.
/// </summary>
public sealed class CipherSheetMechanicsGenerator(CipherSheetController controller, CipherSheetConfig config) : BaseFieldMechanicGenerator
{
    /// <summary>Longer numbers take the room of one more pair.</summary>
    const int ShortCipherLength = 2;

    /// <summary>Enough for all letters of any language, one on each.</summary>
    const int MostSheets = 50;

    public override string GetName() => "[CipherSheet]";
    public override int Priority => 50;

    BaseLevelData Level => m_baseFieldController.LevelData!;

    public override Task GenerateMechanics()
    {
        controller.SetCipherSheet(m_tagParseData[0].Parameters.Values.FirstOrDefault() is { } groups ? ProcessTagParameter(groups) : FillCipherSheet());
        TryEncryptAllCells();
        return Task.CompletedTask;
    }

    public override void DeInitialize()
    {
        controller.SetCipherSheet([]);
        base.DeInitialize();
    }

    protected override void MechanicProcess(EndMoveData endMoveData) { }

    List<CipherSheetData> FillCipherSheet()
    {
        var given = Level.GetSymbolsList().FindAll(static symbol => symbol is { Encrypted: false, Index: not -1 }).ConvertAll(static symbol => symbol.Symbol);

        // Words that are shown whole stay so, and need no sheet.
        var inLongWords = Level.GetAllLongWordsSymbols().ConvertAll(static letter => letter.ToLowerInvariant());
        var letters = given.FindAll(letter => !inLongWords.Remove(letter)).Distinct().OrderByDescending(letter => given.Count(other => other == letter));

        List<CipherSheetData> sheets = [];
        var width = 0f;
        foreach (var pair in letters.Select(PairOf))
        {
            var pairWidth = controller.GetSizeData(pair.Index.Length)?.Size.X ?? 0;
            if (sheets.Count == 0 || width + pairWidth > config.MaxWidth || sheets[^1].SymbolDataList.Count >= config.MaxSymbolsPerSheet)
            {
                sheets.Add(new([]));
                width = 0;
            }
            sheets[^1].SymbolDataList.Add(pair);
            width += pairWidth;
        }
        return sheets;
    }

    List<CipherSheetData> ProcessTagParameter(string groups) => [.. groups.Split(',').Take(MostSheets).Select(ReadSheet).Where(static sheet => sheet.SymbolDataList.Count > 0)];

    CipherSheetData ReadSheet(string letters)
    {
        var (sheet, room) = (new CipherSheetData([]), config.MaxSymbolsPerSheet);
        for (var i = 0; i < Math.Min(letters.Length, room); i++)
        {
            var pair = PairOf(letters[i].ToString());
            if (pair.Index == "" || !m_baseFieldController.GetCellControllers().Exists(cell => cell.Data.SymbolData.ResultValue == pair.Symbol && !cell.IsLongWordCell)) continue;
            if (pair.Index.Length > ShortCipherLength) room = config.MaxSymbolsPerSheet - 1;
            sheet.SymbolDataList.Add(pair);
        }
        return sheet;
    }

    CipherSheetSymbolData PairOf(string letter) => new(letter, CipherSheetController.GetSymbolIndex(Level, letter, Level.UseCipherZeros(), Level.MaxCipherLength));

    void TryEncryptAllCells()
    {
        var cells = m_baseFieldController.GetCellControllers();
        if (m_saveLevelsController.GetSaveLevelData(Level.GetLevelId()) is not { HasData: true })
        {
            controller.Forget(Level.GetLevelId());
            foreach (var cell in cells) cell.EncryptLetter();
            return;
        }

        // The board stays as it was saved, but its progress goes on counting the letters that moved to the sheets.
        foreach (var cell in cells)
            if (cell is { IsLongWordCell: false, Data: { IsPunctuation: false, EncryptedSymbolData: { } symbol } }) symbol.Encrypted = true;
    }
}
