namespace Zarnock.Testing;

public sealed class PictureDiffersException(string message) : Exception(message);
