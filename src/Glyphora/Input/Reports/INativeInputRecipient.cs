namespace Halvane;

/// <summary>Gets the reports of a session once they have passed their <see cref="NativeInputReporter"/>.</summary>
public interface INativeInputRecipient
{
    /// <summary>Names the state of the text that the platform was last told of.</summary>
    int TextContextVersion { get; }

    /// <summary>Whether places that the platform worked out in that state still hold.</summary>
    bool AcceptsTextContextVersion(int version);

    void ReceiveKeyDown(NativeKeyCode key, NativeModifiers modifiers);
    void ReceiveTextInput(string text);
    void ReceiveTextReplacement(int charStart, int charLength, string text);
    void ReceiveDeleteBackward();
    void ReceiveEditorAction(string action);
    void ReceiveCompositionChanged(CompositionData data);
    void ReceiveCompositionEnded();
    void ReceiveSelectionChanged(int charStart, int charEnd);

    void ReceiveFieldEdit(in NativeFieldEditIntent intent);
    void ReceiveFieldComposition(in NativeFieldCompositionIntent intent);
    void ReceiveFieldSelection(in NativeFieldSelectionIntent intent);
    void ReceiveFieldAction(in NativeFieldActionIntent intent);
    void ReceiveFieldQuiesced(in NativeInputQuiescedIntent intent);

    void ReceiveFault(NativeInputReporter source);
}
