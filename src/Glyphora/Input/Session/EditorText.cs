namespace Halvane;

/// <summary>An editor's text and selection as a platform counts them, in UTF-16 units.</summary>
static class EditorText
{
    /// <summary>Two of these are equal while nothing has changed.</summary>
    public readonly record struct State((object? Storage, int Version) Stamp, int SelectionStart, int SelectionEnd);

    extension(GlyphoraEditable editor)
    {
        public (int Start, int Length) CharSelection
        {
            get
            {
                editor.GetCharSelection(out var start, out var length);
                return (start, length);
            }
        }

        public State CaptureState()
        {
            var (start, length) = editor.CharSelection;
            return new(editor.TextStorageStamp, start, start + length);
        }

        public string CaptureText() => editor.CaptureRange(0, editor.CharCount);

        public string CaptureRange(int start, int length) =>
            length < 1 ? "" : string.Create(length, (editor, start), static (text, from) => from.editor.CopyCharRangeTo(from.start, text.Length, text));

        /// <summary>Whether an index lies between the halves of a surrogate pair.</summary>
        public bool SplitsPair(int index)
        {
            Span<char> around = stackalloc char[2];
            return index > 0 && editor.CopyCharRangeTo(index - 1, 2, around) == 2 && char.IsSurrogatePair(around[0], around[1]);
        }
    }
}
