using Zarnock.Engine.Drawing;

namespace Halvane.Tests;

public sealed class GpuUploadTests : IDisposable
{
    readonly UploadHost m_host = new();
    readonly Texture m_texture = new(8, 8, layers: 2);

    public void Dispose()
    {
        m_texture.Dispose();
        m_host.Dispose();
    }

    static GpuUploadBatch Fill(GpuUploadTarget target, out GpuUploadSlot slot, byte value = 7, int bytes = 64)
    {
        Assert.True(GpuUpload.TryBeginBatch(GpuUploadBatchOptions.None, out var batch, out _));
        Assert.True(batch.TryAddRegion(target, GpuUploadRegion.ForLayers(0, 1, 1, 2, 4, 4, 4, 0), out _));
        Assert.True(GpuUpload.TryAcquireSlot(bytes, out slot, out _));
        slot.View.Span.Fill(value);
        return batch;
    }

    [Fact]
    public void A_batch_reaches_its_texture_and_its_ticket_tells_the_end()
    {
        Assert.True(GpuUpload.TryRegister(m_texture, out var target, out var error), error.ToString());
        var batch = Fill(target!, out var slot);

        var result = batch.Submit(ref slot, 64);

        Assert.True(result.Succeeded, result.ToString());
        Assert.False(slot.IsValid);
        Assert.False(batch.IsValid);
        var texels = new byte[64];
        Gpu.Current.Read(m_texture, new TextureRegion(2, 4, 4, 4, Layer: 1), texels);
        Assert.All(texels, texel => Assert.Equal(7, texel));
        m_host.Step();
        Assert.True(result.Ticket.TryGetStatus(out var status));
        Assert.Equal((GpuUploadSubmissionState.Retired, GpuUploadGpuState.Complete, true), (status.State, status.GpuState, status.RetireObserved));
        Assert.False(result.Ticket.TryGetStatus(out _));
        Assert.True(GpuUpload.IsSupported);
    }
}
