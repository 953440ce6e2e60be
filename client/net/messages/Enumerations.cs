namespace Message;

public enum MailState { NEW = 0, READ = 1 }

public enum OSType { Ios = 1, Android = 2, Windows = 3 }

public enum Terminal { PC = 1, MOBIE = 2, WEB = 3 }
