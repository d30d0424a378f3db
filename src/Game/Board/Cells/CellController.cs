using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;

namespace Zarnock.Game.Board;

/// <summary>Which parts of a cell take a new value.</summary>
public enum ChangeType
{
    View = 0,
    Data = 1,
    All = 2,
    /// <summary>The view shows what the data holds.</summary>
    SetToViewFromData = 3,
}

public enum CellSelectionStatus
{
    Unselected = 0,
    /// <summary>The selected cell was chosen again.</summary>
    SecondarySelected = 1,
    PrimarySelected = 2,
}

public enum SymbolType
{
    Default = 0,
    LongWord = 1,
}

public enum ECellLockerType
{
    Lock = 0,
}

/// <summary>One character on the board: its letter above a line, and its number below.</summary>
[Unfinished("everything but its names")]
public class CellController : UiComponent
{
    /// <summary>The player chose this cell for a hint.</summary>
    public event Action<CellController>? EventOnCellClick;

    public CellData Data { get; set; } = null!;
    public WordController Word { get; private set; } = null!;
    public SymbolType CurrentSymbolType { get; private set; }
    public bool IsLongWordCell => CurrentSymbolType == SymbolType.LongWord;
    public CanvasGroup CanvasGroup { get; private set; } = null!;
    public UiRect Transform => Rect;
    public UiRect AnimatedRoot { get; private set; } = null!;
    public UiRect SymbolTransform { get; private set; } = null!;
    public UiRect IndexTransform { get; private set; } = null!;
    public UiRect TutorialBarTransform { get; private set; } = null!;

    /// <summary>The number is hidden for the rest of the level.</summary>
    public bool IsHideCellIndex { get; set; }

    public bool IsCompleted() => !Data.IsEncrypted || Data.SymbolData.IsCompleted;
    public bool IsFullFilled() => !Data.IsEncrypted || Data.Value.Length > 0;
    public bool IsSelectable() => !IsFullFilled() && !HasLockerOnCell();
    public bool CanHighlight() => !HasLockerOnCell() && !IsLongWordCell;
    public bool HasLockerOnCell() => false;
    public bool HasLockerNearby() => false;
    public bool HasMechanicsOnCell() => false;
    public bool IsCellVisibleOnField() => true;
    public bool IsCellFullyVisibleOnCell() => true;

    public void SetValue(ChangeType changeType, string value = "", bool byHint = false) { }
    public void SetSelected(CellSelectionStatus status) { }
    public void SetHighlighting(bool isEnable) { }
    public void EnableHighlightingByAnimation(bool instant) { }
    public CellSelectorController? GetSelector(CellSelectionStatus status) => null;
    public virtual void SetResolveType(CellAnimationType resolveType, bool ignoreIndexAnimation, bool playVfx) { }
    public void SetInteractable(bool isInteractable) { }
    public void SetActiveHintRoot(bool isEnable) => _ = EventOnCellClick;
    public void EmulationClick() { }
    public virtual void UpdateCipher(bool useZeros) { }
    public void UpdateEncryptedSymbolData(EncryptedSymbolData symbolData) { }
    public void ShowCipher() { }
    public void FadeCipher(float targetAlpha, float duration, float delay = 0) { }
    public void SetCipherActive(bool isActive) { }
    public void SetViewCellIndex(bool enable) { }
    public void SetViewCipherIndex(bool enable) { }
    public void SetColor(Color color) { }
    public virtual void EncryptLetter() { }
    public virtual void PlayRemoveAnimation(Action? onComplete) { }
    public void DecryptLetter(bool immediately, bool selected) { }
    public Sequence? PlayEndMoveAnimation(bool isCorrectCell, EndMoveData? endMoveData) => null;
    public void PlaySameCiphersCompletedAnimation(bool ignoreIndexAnimation, bool playVfx) { }
    public void PlayCellSelectionVibrationFeedback() { }
    public void PlayCorrectLetterVibrationFeedback() { }
    public void PlayWrongLetterVibrationFeedback() { }
    public virtual void LockerDestroyed(bool isHint) { }
    public void HideCellBeforeTutorialAnimation() { }
    public void PlayTutorialShowAnimation(Action? onComplete, bool instant) { }
    public void PlayShowCipherAnimation(bool instant) { }
    public void SetActiveTutorialBar(bool isActive) { }
    public void SetActiveTutorialLocker(ECellLockerType lockerType, bool isActive) { }
}
