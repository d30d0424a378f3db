namespace Halvane;

/// <summary>An upload that runs when the caller's commands do. Close it after that, or the batch is never done.</summary>
public record struct GpuUploadRecordResult
{
    internal int builder;
    internal ulong generation;

    public GpuUploadAdmission Admission { get; internal init; }
    public GpuUploadTicket Ticket { get; internal init; }
    public GpuUploadError Error { get; internal init; }

    public readonly bool Succeeded => Admission == GpuUploadAdmission.Admitted && Error == GpuUploadError.None;
    public readonly bool IsValid => GpuUpload.IsRecordingValid(this);
    public readonly bool IsClosing => GpuUpload.IsRecordingClosing(this);

    public void Close()
    {
        GpuUpload.CloseRecording(this);
        this = default;
    }
}
