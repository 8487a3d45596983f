namespace Whale.Media.Film;

public enum FilmState { Loading, Paused, Playing, Over, Failed }
