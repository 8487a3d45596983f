namespace Whale.App;

/// <summary>The command line asks for something that there isn't; the message says so to whoever typed it.</summary>
sealed class UsageException(string message) : Exception(message);
