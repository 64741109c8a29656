namespace Snoutkin.Client;

public enum GuideID { Bet = 3, FucUnlock = 6, Spin = 8 }
