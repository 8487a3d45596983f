using Whale.Media.Film;

namespace Whale.Tests.Media;

/// <summary>A test that needs the film decoder. It is skipped if the decoder isn't installed.</summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class FactWithDecoderAttribute : FactAttribute
{
    public FactWithDecoderAttribute() => Skip = VlcReader.IsInstalled ? null : FilmPlayer.MissingDecoder;
}
