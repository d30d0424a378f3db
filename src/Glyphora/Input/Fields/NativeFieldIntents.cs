namespace Halvane;

// What the user did in a native field, in UTF-16 units of its text. The field numbers its intents with the native revision, and quotes in the
// authority revision which of the editor's states it had before it.

public readonly record struct NativeFieldEditIntent(
    int SessionId, int NativeRevision, int AuthorityRevision, int Start, int Length, string Text, int SelectionStart, int SelectionEnd);

public enum NativeFieldCompositionPhase { Update, End, Cancel }

public readonly record struct NativeFieldCompositionIntent(
    int SessionId, int NativeRevision, int AuthorityRevision, NativeFieldCompositionPhase Phase, int Start, int Length, string Text, int Cursor);

public readonly record struct NativeFieldSelectionIntent(int SessionId, int NativeRevision, int AuthorityRevision, int Start, int End);

public readonly record struct NativeFieldActionIntent(int SessionId, int NativeRevision, int AuthorityRevision, string Action, NativeModifiers Modifiers);

public readonly record struct NativeInputQuiescedIntent(int SessionId, int NativeRevision, int AuthorityRevision);
