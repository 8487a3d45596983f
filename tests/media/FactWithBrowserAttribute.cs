using Whale.Media.Web;

namespace Whale.Tests.Media;

/// <summary>A test that needs a browser. It is skipped if none is installed.</summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class FactWithBrowserAttribute : FactAttribute
{
    public FactWithBrowserAttribute() => Skip = Browser.Program != null ? null : "There is no browser: install Chrome or Chromium.";
}
