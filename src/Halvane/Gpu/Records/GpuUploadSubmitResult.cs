namespace Halvane;

/// <summary>Whether a batch was taken, and if not, at which check and region it failed.</summary>
public readonly record struct GpuUploadSubmitResult(GpuUploadAdmission Admission, GpuUploadTicket Ticket, GpuUploadContentState ContentState,
    GpuUploadError Error, GpuUploadAdmissionStage Stage = GpuUploadAdmissionStage.None, int FailedRegion = -1)
{
    public bool Succeeded => Admission == GpuUploadAdmission.Admitted && Error == GpuUploadError.None;
}
