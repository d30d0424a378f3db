namespace Halvane;

/// <summary>A back end that can lay a text field of the platform's own over an editor. The editor's text stays the one that counts.</summary>
public interface INativeFieldBackend
{
    void OpenNativeField(in NativeFieldOpenRequest request, NativeInputReporter reporter);

    /// <summary>Tells the field what to show from now on.</summary>
    /// <param name="sessionId">The field's session.</param>
    /// <param name="sourceNativeRevision">The intent that this answers, or -1.</param>
    /// <param name="authorityRevision">What the next intent must quote.</param>
    /// <param name="text">Null when the field has the right text already.</param>
    /// <param name="selectionStart">Where the selection begins.</param>
    /// <param name="selectionEnd">Where it ends.</param>
    void ReconcileNativeField(int sessionId, int sourceNativeRevision, int authorityRevision, string? text, int selectionStart, int selectionEnd);

    void UpdateNativeField(in NativeFieldUpdateRequest request);

    /// <summary>Hands a quiesced field to the next epoch.</summary>
    void FocusNativeField(int sessionId, NativeInputReporter reporter);
}
