using Whale.Media.Film;

namespace Whale.Tests.Media;

/// <summary>A test that needs what plays films; without it the test is reported as skipped.</summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class FactWithDecoderAttribute : FactAttribute
{
    public FactWithDecoderAttribute() => Skip = FilmPlayer.HasDecoder ? null : FilmPlayer.MissingDecoder;
}
