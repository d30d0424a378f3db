using System.Buffers;
using System.Numerics;
using System.Text;
using System.Text.Json;
using Zarnock.Engine;
using Zarnock.Engine.Platform;

namespace Halvane;

/// <summary>
/// Decides what is sent to a platform's own selection menu and magnifier, and whom an answer is for. What one owner has shown, no other can hide.
/// </summary>
public static class NativeSelectionUI
{
    /// <summary>The menu that was shown last. It is kept when the platform dismisses it: the choice may come after that.</summary>
    sealed record Menu(object Owner, string Payload, int[] EntryIndices, Action<int> Invoke);

    static readonly Dictionary<int, Action<string?>> processTextRequests = [];
    static Menu? menu;
    static object? magnifierOwner;
    static int menuToken, processTextRequest;
    static bool menuVisible;

    /// <summary>Null on a desktop, which has none of this: there the menu is drawn on the canvas.</summary>
    public static INativeSelectionBridge? Bridge
    {
        get;
        set => (field, menu, menuVisible, magnifierOwner) = (value, null, false, null);
    }

    public static bool MenuSupported => Bridge is { IsMenuSupported: true };
    public static bool MagnifierSupported => Bridge is { IsMagnifierSupported: true };
    public static bool ShareSupported => Bridge is not null;

    /// <summary>The phone whose habits selections follow.</summary>
    internal static PlatformKind? Platform => Bridge?.Platform;

    /// <summary>The user chose the entry with this index of the payload.</summary>
    public static void ReportAction(int token, int index)
    {
        if (token == menuToken && (uint)index < menu?.EntryIndices.Length) menu.Invoke(menu.EntryIndices[index]);
    }

    public static void ReportDismissed(int token) => menuVisible &= token != menuToken;

    /// <param name="request">As it was given to the bridge.</param>
    /// <param name="result">Null when the other program gave nothing back.</param>
    public static void ReportProcessedText(int request, string? result)
    {
        if (processTextRequests.Remove(request, out var returned)) returned(result);
    }

    /// <summary>Only the entries that are enabled are shown. <paramref name="invoke"/> gets an index into all of them.</summary>
    internal static void ShowMenu(object owner, Rect selection, TextMenuEntries entries, string? selectedText, Action<int> invoke)
    {
        if (!MenuSupported) return;
        int[] sent = [.. Enumerable.Range(0, entries.Items.Count).Where(i => entries.Items[i].IsEnabled)];
        if (sent.Length == 0)
        {
            HideMenu(owner);
            return;
        }
        var systemAt = entries.SystemActionsAt >= 0 && Bridge!.AreSystemActionsSupported ? sent.Count(i => i < entries.SystemActionsAt) : -1;
        var payload = EncodeMenu(sent.Select(i => entries.Items[i]), systemAt, selectedText);
        if (!IsMenuVisible(owner) || payload != menu!.Payload) menuToken = Next(menuToken);
        (menu, menuVisible) = (new(owner, payload, sent, invoke), true);
        Bridge!.ShowMenu(menuToken, selection, payload);
    }

    internal static void HideMenu(object owner)
    {
        if (menu?.Owner != owner) return;
        var wasVisible = menuVisible;
        (menu, menuVisible) = (null, false);
        if (wasVisible) Bridge!.HideMenu(menuToken);
    }

    internal static bool IsMenuVisible(object owner) => menuVisible && menu?.Owner == owner;

    internal static void ShowMagnifier(object owner, Vector2 focus, Rect caret)
    {
        if (!MagnifierSupported) return;
        magnifierOwner = owner;
        Bridge!.ShowMagnifier(focus, caret);
    }

    internal static void HideMagnifier(object owner)
    {
        if (magnifierOwner != owner) return;
        magnifierOwner = null;
        Bridge!.HideMagnifier();
    }

    internal static void ShareText(string text, Rect anchor) => Bridge?.ShareText(text, anchor);

    internal static IReadOnlyList<PlatformTextProcessor> QueryTextProcessors() => Bridge?.QueryTextProcessors() ?? [];

    internal static void ProcessText(string component, string text, bool readOnly, Action<string?> returned)
    {
        if (Bridge is null) return;
        processTextRequests[processTextRequest = Next(processTextRequest)] = returned;
        Bridge.ProcessText(processTextRequest, component, text, readOnly);
    }

    static string EncodeMenu(IEnumerable<TextMenuEntry> entries, int systemAt, string? selectedText)
    {
        var bytes = new ArrayBufferWriter<byte>();
        using var json = new Utf8JsonWriter(bytes);
        json.WriteStartObject();
        json.WriteStartArray("Entries");
        foreach (var entry in entries)
        {
            var standard = (entry.Source as TextCommand)?.Standard;
            json.WriteStartObject();
            json.WriteNumber("Standard", (int?)standard ?? -1);
            json.WriteBoolean("Own", standard is not null && entry.Standard is null);
            json.WriteBoolean("Keep", entry.KeepsMenu);
            json.WriteString("Title", entry.Title);
            json.WriteEndObject();
        }
        json.WriteEndArray();
        json.WriteNumber("System", systemAt);
        json.WriteString("Text", systemAt < 0 ? "" : selectedText ?? "");
        json.WriteEndObject();
        json.Flush();
        return Encoding.UTF8.GetString(bytes.WrittenSpan);
    }

    static int Next(int id) => id == int.MaxValue ? 1 : id + 1;
}
