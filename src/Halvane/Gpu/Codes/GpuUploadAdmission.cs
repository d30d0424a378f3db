namespace Halvane;

/// <summary>What became of a batch that was handed over.</summary>
public enum GpuUploadAdmission : byte
{
    NotAdmitted,
    Admitted,
    /// <summary>Lost together with everything else that was under way.</summary>
    SessionAbandoned,
}
