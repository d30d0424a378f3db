using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>A session without a text: it takes keys and ignores what is typed.</summary>
sealed class KeyInputContext(Action<NativeKeyCode, NativeModifiers> keyDown, Action<NativeInputReporter> fault) : ITextInputContext, INativeInputRecipient
{
    public int CharCount => 0;
    public string InitialText => "";
    public int TextContextVersion => throw new InvalidOperationException("A keyboard-only input session projects no text context.");

    public int CopyCharRange(int charStart, int charLength, Span<char> destination) => 0;
    public (int Start, int Length) GetCharSelection() => default;
    public void SelectCharRange(int charStart, int charLength) { }
    public int HitTestChar(Vector2 screenPoint) => -1;
    public int TokenizerQuery(int charIndex, int granularity, int direction, int action) => -1;
    public int WritingDirection(int charIndex) => 0;
    public bool AcceptsTextContextVersion(int version) => false;

    public bool TryGetCharRangeRect(int charStart, int charLength, out Rect rect)
    {
        rect = default;
        return false;
    }

    public void ReceiveKeyDown(NativeKeyCode key, NativeModifiers modifiers) => keyDown(key, modifiers);
    public void ReceiveFault(NativeInputReporter source) => fault(source);

    public void ReceiveTextInput(string text) { }
    public void ReceiveTextReplacement(int charStart, int charLength, string text) { }
    public void ReceiveDeleteBackward() { }
    public void ReceiveEditorAction(string action) { }
    public void ReceiveCompositionChanged(CompositionData data) { }
    public void ReceiveCompositionEnded() { }
    public void ReceiveSelectionChanged(int charStart, int charEnd) { }

    public void ReceiveFieldEdit(in NativeFieldEditIntent intent) => throw NoField();
    public void ReceiveFieldComposition(in NativeFieldCompositionIntent intent) => throw NoField();
    public void ReceiveFieldSelection(in NativeFieldSelectionIntent intent) => throw NoField();
    public void ReceiveFieldAction(in NativeFieldActionIntent intent) => throw NoField();
    public void ReceiveFieldQuiesced(in NativeInputQuiescedIntent intent) => throw NoField();

    static InvalidOperationException NoField() => new("A keyboard-only input session has no native field replica.");
}
