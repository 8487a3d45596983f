namespace Whale.Media.ColouringBook;

/// <summary>The effect of a tool on the page.</summary>
public enum ToolFeature { Line, Fill, Stamp, Hand }
