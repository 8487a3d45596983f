namespace Whale.App;

/// <summary>Another copy of the app is using the family's data.</summary>
sealed class OpenAlreadyException() : IOException("The app is open already: look for its window.");
