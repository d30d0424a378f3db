using Zarnock.Engine.UI;
using Zarnock.Game.Board;

namespace Zarnock.Game.Play;

/// <summary>What the board's generator needs of the field that it fills.</summary>
public interface IFieldController
{
    UiRect ContentRoot { get; }
    UiRect FieldBounds { get; }

    void Initialize(List<CellController> cells, List<WordController> words, List<FieldRowItem> rows);
    void UpdateFieldSize(SymbolsConfig symbolsConfig);
    void Rebuild();
    void InitializeLongWords();
    void SetFade(bool isShow, bool immediate, bool isStageCompleted);
}
