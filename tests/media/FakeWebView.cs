using Whale.Media.Web;

namespace Whale.Tests.Media;

/// <summary>A web view without a browser, which records the scripts that it should run.</summary>
sealed class FakeWebView(Uri address) : IWebView
{
    public string Address => address.AbsoluteUri;
    public List<string> Scripts { get; } = [];
    public bool IsClosed { get; private set; }
    public LiveArt? Picture { get; set; }
    public Signal<int> Responded { get; } = new();
    public Signal<Uri> Refused { get; } = new();
    public Signal<string> Failed { get; } = new();
    public Signal Ended { get; } = new();

    public void Run(string script) => Scripts.Add(script);
    public void Dispose() => IsClosed = true;
    public void MovePointer(Vector2 fraction) { }
    public void Press() { }
    public void Release() { }
    public void Scroll(float notches) { }
    public void Advance() { }
}
