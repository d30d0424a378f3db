namespace Halvane;

/// <summary>Who draws.</summary>
public enum GpuRenderer
{
    Recording,
    OpenGL,
}
