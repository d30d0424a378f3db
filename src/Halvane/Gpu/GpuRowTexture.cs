/*
 * Keeps a texture of records in step with rows that its owner marks as changed. Touch collects row
 * numbers, and TryFlush clears away old textures, audits earlier uploads, makes and registers
 * storage where needed, sends the rows and lets Complete publish the result. A flush that returns
 * false keeps its pending rows, so the owner calls again until it returns true. Replaced textures
 * wait in a list until their upload targets are released.
 */
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>
/// A texture in which each row is a record for the shaders. Only changed rows are uploaded. When it has to be made anew, the old one is shown until
/// every row has been sent. Its owner lets one thread in at a time; only <see cref="IsDelivered"/> may be asked by any.
/// </summary>
public sealed class GpuRowTexture(string name, int width, TextureFormat format, bool linear, TextureFilter filter, int textureId, int? rowCountId = null)
{
    const int TicketCapacity = 64;

    /// <summary>
    /// Rgba8 that is not linear becomes its sRGB twin; other formats stay as given.
    /// </summary>
    readonly TextureFormat format = format == TextureFormat.Rgba8 && !linear ? TextureFormat.Rgba8Srgb : format;
    readonly int rowBytes = checked(width * format.BytesPerTexel());
    /// <summary>
    /// Rows still to be sent. They are cleared only when a whole flush has succeeded, so a failed
    /// one can be repeated.
    /// </summary>
    readonly HashSet<int> pending = [];
    readonly List<int> rowsToWrite = [];
    readonly GpuUploadTickets tickets = new(TicketCapacity);
    readonly List<Generation> retired = [];
    /// <summary>
    /// Uploads go into current while shaders read published. The two differ from a change of
    /// storage until Complete.
    /// </summary>
    Generation current, published;
    /// <summary>
    /// The first asks for every live row to be sent again into the same texture, the second for a
    /// new texture.
    /// </summary>
    bool rewriteAll, storageLost;
    /// <summary>
    /// Mirrors pending.Count, because a HashSet must not be read while another thread changes it.
    /// </summary>
    int pendingCount;

    /// <summary>Writes the texels of a row.</summary>
    public delegate void RowWriter(int row, Span<byte> texels);

    record struct Generation(Texture? texture, GpuUploadTarget? target, int rows);

    /// <summary>Every change has been sent.</summary>
    public bool IsDelivered => Volatile.Read(ref pendingCount) == 0 && !rewriteAll && !storageLost && published.texture == current.texture
        && (current.target is { State: GpuUploadTargetState.Active } || current is { target: null, texture: null });

    /// <summary>Every change has arrived, and textures that were replaced are gone.</summary>
    public bool IsSettled => IsDelivered && tickets.Count == 0 && retired.Count == 0;

    /// <summary>The row has to be uploaded again.</summary>
    public void Touch(int row)
    {
        pending.Add(row);
        Volatile.Write(ref pendingCount, pending.Count);
    }

    /// <summary>Uploads the changed rows below <paramref name="liveRows"/>. False when that has to be tried again later.</summary>
    /// <param name="rowCount">The height of the texture.</param>
    public bool TryFlush(int rowCount, int liveRows, RowWriter write)
    {
        if (rowCount < 1) throw new ArgumentOutOfRangeException(nameof(rowCount), $"{name}: storage needs at least one row.");
        // With nothing touched yet, a fresh object returns here without making a texture. After
        // Release rewriteAll is set, so the flush goes on.
        if (IsSettled && (current.texture is null || rowCount == current.rows)) return true;
        DestroyRetired();
        // Comes before the storage check, so that a loss found here leads to a new texture in this
        // same flush.
        if (!tickets.TryAudit(out var error, out _)) Observe(error, mayHaveChanged: true);
        if (storageLost || !EngineObject.Exists(current.texture) || rowCount != current.rows || current.target is { State: GpuUploadTargetState.Stale })
            ReplaceStorage(rowCount);
        if (!EnsureRegistered()) return false;

        if (rewriteAll)
            for (var row = 0; row < liveRows; row++) pending.Add(row);
        rowsToWrite.Clear();
        // Rows at or past liveRows are not sent, yet Complete forgets them. They go out later only
        // if touched again or if everything is rewritten.
        foreach (var row in pending)
            if (row < liveRows) rowsToWrite.Add(row);
        if (rowsToWrite.Count > 0 && !TryWrite(write)) return false;
        Complete();
        return true;
    }

    /// <summary>Gives the textures up. The next flush makes a new one and writes every row.</summary>
    public void Release()
    {
        tickets.Clear();
        Shader.Globals.SetTexture(textureId, null);
        // Both fields often hold the same texture, which must enter the retired list only once.
        if (published.texture != current.texture) Retire(published);
        Retire(current);
        (rewriteAll, storageLost) = (true, false);
        (current, published) = (default, default);
        DestroyRetired();
    }

    void ReplaceStorage(int rowCount)
    {
        // No field changes until Create succeeds, so a throw leaves the old storage in use.
        var texture = new Texture(width, rowCount, format, name: name) { Filter = filter, Wrap = TextureWrap.Clamp, HideFlags = HideFlags.HiddenAndNotSaved };
        if (!texture.Create())
        {
            texture.DestroyNow();
            throw new InvalidOperationException($"{name}: storage realization failed: requested {format} {width}×{rowCount}; realized none.");
        }
        var old = current;
        current = new(texture, null, rowCount);
        (rewriteAll, storageLost) = (true, false);
        // A second resize before the first was completed leaves a texture that was never shown, so
        // it can be retired at once.
        if (old.texture != published.texture) Retire(old);
        else
        {
            // Shown until the new one is complete.
            old.target?.Close();
            // The target may have been registered anew since publication, and the texture must
            // outlive the latest one.
            published.target = old.target;
        }
    }

    /// <summary>
    /// False means that registration may be tried again at the next flush; a terminal error throws
    /// instead.
    /// </summary>
    bool EnsureRegistered()
    {
        if (current.target is { State: GpuUploadTargetState.Active }) return true;
        current.target?.Close();
        var isRegistered = GpuUpload.TryRegister(current.texture, out var target, out var error);
        current.target = target;
        if (isRegistered) return true;
        if (GpuUploadDelivery.IsTerminal(error))
            throw new InvalidOperationException($"{name}: GPU upload target registration failed ({GpuUpload.Describe(error)}).");
        return false;
    }

    bool TryWrite(RowWriter write)
    {
        var uploads = new RowUploads(rowsToWrite, write, width, rowBytes);
        GpuUploadDelivery.Report report = default;
        if (GpuUploadDelivery.TryDeliver(current.target!, tickets, ref uploads, ref report, out var error)) return true;
        // After a failed audit the contents are in doubt as well, so both cases lead to a full
        // rewrite.
        Observe(error, report.contentMayHaveChanged || report.auditFailed);
        return false;
    }

    /// <summary>
    /// Sorts an error into one of three outcomes: throw, replace the storage, or keep it and
    /// perhaps rewrite all rows. A rewrite once asked for stays asked for until Complete or a new
    /// texture.
    /// </summary>
    void Observe(GpuUploadError error, bool mayHaveChanged)
    {
        if (GpuUploadDelivery.IsTerminal(error)) throw new InvalidOperationException($"{name}: GPU upload failed ({GpuUpload.Describe(error)}).");
        if (GpuUploadDelivery.IsGraphicsRecovery(error)) storageLost = true;
        else rewriteAll |= mayHaveChanged;
    }

    void Complete()
    {
        rewriteAll = false;
        pending.Clear();
        Volatile.Write(ref pendingCount, 0);
        var old = published;
        published = current;
        // The same texture was only updated, so the shader globals still hold and nothing is
        // retired.
        if (old.texture == current.texture) return;
        Shader.Globals.SetTexture(textureId, current.texture);
        if (rowCountId is { } id) Shader.Globals.SetFloat(id, current.rows);
        // Follows the change of the global, so the old texture is given up only once shaders have
        // been pointed at the new one.
        Retire(old);
    }

    void Retire(Generation generation)
    {
        generation.target?.Close();
        if (generation.texture is not null) retired.Add(generation);
    }

    void DestroyRetired()
    {
        // Runs backwards, since RemoveAt shifts only the entries that were already visited.
        for (var i = retired.Count - 1; i >= 0; i--)
        {
            if (retired[i].target is { IsReleased: false }) continue;
            retired[i].texture!.Destroy();
            retired.RemoveAt(i);
        }
    }

    /// <summary>
    /// Presents each changed row as one upload item with a single region, one texel high.
    /// </summary>
    readonly struct RowUploads(List<int> rows, RowWriter write, int width, int rowBytes) : IGpuUploadItems
    {
        public int Count => rows.Count;

        public int GetRegions(int index, long slotOffset, Span<GpuUploadRegion> regions, out int bytes)
        {
            bytes = rowBytes;
            regions[0] = GpuUploadRegion.ForTexture2D(0, 0, rows[index], width, 1, slotOffset, rowBytes);
            return 1;
        }

        public void Write(int start, int count, Memory<byte> slot)
        {
            // Rows lie in the slot without gaps. With rowBytes 64 and start 10, i = 2 writes
            // rows[12] to bytes 128 to 191.
            for (var i = 0; i < count; i++) write(rows[start + i], slot.Span.Slice(i * rowBytes, rowBytes));
        }

        /// <summary>
        /// Nothing to note per row, because Complete clears all pending rows together.
        /// </summary>
        public void Submitted(int start, int count) { }
    }
}
