namespace Whale.Media.PictureBooks;

/// <summary>
/// Requests a film from the server. Returns as soon as the headers have arrived, so that the film can be streamed. Call this on the game's
/// thread, because it may add components to the scene.
/// </summary>
public delegate Task<HttpResponseMessage> VideoRequest(string videoId, string serverFileName, CancellationToken cancelled);
